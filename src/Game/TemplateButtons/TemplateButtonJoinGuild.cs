namespace QV;

/// <summary>Opens the chat of the player's guild, or the search for one.</summary>
public sealed class TemplateButtonJoinGuild : TemplateButton
{
    public override void OnButtonPressed(object? param)
    {
        NavigationUtil.LeaveModal(this);
        SceneManager.Instance.PushScene(NavigationUtil.Need("GuildJoin"));
    }
}
