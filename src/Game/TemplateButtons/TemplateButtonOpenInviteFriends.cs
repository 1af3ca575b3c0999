namespace QV;

/// <summary>Opens the invitation of friends to the player's guild.</summary>
public sealed class TemplateButtonOpenInviteFriends : TemplateButton
{
    public override void OnButtonPressed(object? param)
    {
        NavigationUtil.LeaveModal(this);
        SceneManager.Instance.PushScene(NavigationUtil.Need("GuildInvite"));
    }
}
