namespace QV;

/// <summary>To the tab of guilds, as far as the player has come there.</summary>
public sealed class PopupMessageGuildButton : PopupMessageButton
{
    protected override void Press(string subject)
    {
        LogWayTo($"{(ProfileManager.Player is { InGuild: true } ? Scene.GuildChat : Scene.GuildLanding)}");
        NavigationUtil.LeaveModals();
        ChromeManager.Instance.Chrome!.TabBar.GoToGuildRoot();
    }
}
