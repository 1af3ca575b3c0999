namespace QV;

/// <summary>Invites friends to the player's guild.</summary>
[Place("GuildInvite")]
public sealed class GuildInviteFriendModel : SceneModel
{
    public CardFilterSpec? HeroSortSpec { get; set; }

    /// <summary>The ids of those who were invited from here.</summary>
    public HashSet<string> InvitedFriends { get; } = [];

    public override Scene Scene => Scene.GuildInviteFriend;
    public override string Title => $"{GuildInviteFriendController.GUILDINVITEFRIENDS_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "GUILDINVITEFRIEND_SELECT";
    public override string AnalyticsDetails => ProfileManager.Player is { InGuild: true } player ? player.GuildInfo!.GuildId : "";

    public override bool IsOver => ProfileManager.Player is not { InGuild: true };
}
