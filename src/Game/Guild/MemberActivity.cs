using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows whether a player is online, or since when not, in the label beside it.</summary>
public sealed class MemberActivity : TemplateAssetElement<SocialBasicInfo>, IStaticLocalizer
{
    private static readonly LocalizedString MEMBER_ONLINE = LocalizedString.Create("MEMBER_ONLINE", "online");
    private static readonly LocalizedString MEMBER_SEEN_FORMAT = LocalizedString.Create("MEMBER_SEEN_FORMAT", "{0} ago");

    /// <summary>Shown beside the text while the player is online.</summary>
    [Set] public required SceneObject OnlineMark { get; init; }

    [Set] public Color OnlineColor { get; init; } = Color.Parse("#c8f7b0");
    [Set] public Color OfflineColor { get; init; } = Color.Parse("#8fd8cc");

    public override void Setup(SocialBasicInfo? model, AssetLoader? loader, ITemplateSource view)
    {
        if (model is not null) Object.GetOrAdd<ActivityText>().Setup(model, Show);
    }

    private void Show(SocialBasicInfo member)
    {
        var (label, isOnline) = (Object.Need<Label>(), member.IsOnline() || member.GamerId == ProfileManager.Player?.BasicInfo?.GamerId);
        (OnlineMark.Active, label.Color) = (isOnline, isOnline ? OnlineColor : OfflineColor);
        label.Text = isOnline ? $"{MEMBER_ONLINE}" : member.LastActiveDisplayFormat(MEMBER_SEEN_FORMAT);
    }
}
