namespace QV;

/// <summary>Opens the guild tab, or the part of it that the player has unlocked.</summary>
public sealed class PopupMessageGuildButton : PopupMessageButton
{
    protected override void Press(string subject)
    {
        LogNavigationTo($"{(ProfileManager.Player is { InGuild: true } ? Scene.GuildChat : Scene.GuildLanding)}");
        NavigationUtil.CloseModals();
        ChromeManager.Instance.Chrome.TabBar.GoToGuildRoot();
    }
}
