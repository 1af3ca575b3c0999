using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The form for the player's bio. Keeps what was entered while other screens are open.</summary>
[Place("ProfileEdit")]
public sealed class ProfileEditSceneModel : SceneModel
{
    private static readonly LocalizedString PROFILE_EDIT_TITLE = LocalizedString.Create("PROFILE_EDIT_TITLE", "EDIT PROFILE");

    private static Bio? Bio => ProfileManager.Player?.Bio;

    public string Description { get; set; } = Bio?.DescriptionDisplay ?? "";
    public string LocationId { get; set; } = Bio?.LocationId.Trim() ?? "";
    public InvitationType InvitationType { get; set; } = Bio?.InvitationType ?? InvitationType.Allow;

    public override Scene Scene => Scene.ProfileEdit;
    public override string Title => $"{PROFILE_EDIT_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "PROFILE_EDIT";
    public override string AnalyticsDetailsTuid => ProfileManager.Player?.BasicInfo?.GamerId ?? "";
}
