using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A place on the map: the building and the sign of one activity.</summary>
/// <param name="gates">Whether it shows, and whether it is open.</param>
/// <param name="setup">Updates the object's texts to the current state.</param>
public sealed class TotemInfo(ActivityType activityType, string activityId, LocalizedString display, int displayOrder, Asset totemAsset,
    List<TemplatePrefetch>? totemTemplatePrefetch, Gate2 gates, Action<SceneObject> setup)
{
    public ActivityType ActivityType => activityType;
    public string ActivityId => activityId;
    public LocalizedString Display => display;
    public int DisplayOrder => displayOrder;
    public Asset TotemAsset => totemAsset;
    public List<TemplatePrefetch>? TotemTemplatePrefetch => totemTemplatePrefetch;
    public Gate2 Gates => gates;
    public bool IsVipExclusive => UnlockUtils.IsVipExclusive(gates);

    /// <summary>Null until the map is laid out.</summary>
    public SceneObject? Totem { get; set; }

    public void Setup() => setup(Totem!);

    public bool IsSameActivity(TotemInfo other) => (ActivityType, ActivityId) == (other.ActivityType, other.ActivityId);
}
