using Vantorial.Engine;

namespace QV;

/// <summary>Opens one of the game's main screens from a configured view.</summary>
public sealed class GenericNavigationButton : Component, ITemplateAssetElement
{
    public enum SceneTarget
    {
        Unknown, ActivityMap, FriendManagement, Guild, GearList, HeroBook, Inventory, MainMenu, MessageCenter, Settings, TeamManagement, VipDetails
    }

    [Set(Name = "sceneTarget")] public SceneTarget Target { get; set; }

    public Scene AnalyticsFromScene { get; set; }
    public string? AnalyticsFromInfo { get; set; }

    public void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<DarkenButton>().Setup(OnButtonPressed, null, AnalyticsFromInfo);

    public void OnButtonPressed(object? param)
    {
        NavigationUtil.LeaveModal(this);
        if (PlaceOf(Target) is { } place) SceneManager.Instance.PushSceneOrScrollToTop(NavigationUtil.Need(place));
    }

    private static string? PlaceOf(SceneTarget target) => target switch
    {
        SceneTarget.Unknown => null,
        SceneTarget.Guild => "GuildLanding",
        SceneTarget.Inventory => "InventoryList",
        _ => $"{target}",
    };
}
