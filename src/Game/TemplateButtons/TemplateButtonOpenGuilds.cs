namespace QV;

/// <summary>Opens the chat of the player's guild, or the search for one. Players whose rank is too low get a message.</summary>
public sealed class TemplateButtonOpenGuilds : TemplateButton
{
    private const string LockedMessage = "guild-locked-popup";

    public override void OnButtonPressed(object? param)
    {
        var player = ProfileManager.Player;
        if (!player.InGuild && !player.UnlockedJoinGuild)
        {
            ModalManager.Instance.PushModal(new PopupMessageModalModel(LockedMessage));
            return;
        }
        NavigationUtil.LeaveModal(this);
        LogNavigation(player.InGuild ? $"{Scene.GuildChat}" : $"{Scene.GuildSearch}");
        SceneManager.Instance.PushScene(NavigationUtil.Need("GuildJoin"));
    }
}
