using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;

namespace QV;

// Invitations to guilds: the player looks at the guild and joins there, or declines with a message.
public sealed partial class MessageCenterController
{
    private static readonly LocalizedString GUILD_INVITE_DETAILS_REJECTING = LocalizedString.Create("GUILD_INVITE_DETAILS_REJECTING", "Rejecting...");

    private void OnGuildInviteCellButtonPressed(GuildInviteCell cell, InboxGuildInvite invite)
    {
        cell.DisableInteraction();
        GuildInviteDetails.Open(invite, OnGuildInviteDetailsViewed).Then(this, OnGuildInviteDetailsDeclined);
    }

    private static void OnGuildInviteDetailsViewed(InboxGuildInvite invite)
    {
        ModalManager.Instance.PopModal();
        Analytics.Instance.GuildNavigation(
            ProfileManager.Player.GuildInfo, "GuildInviteDetailsModal", "", $"{Scene.GuildDetails}",
            $"View|{Analytics.SerializedGuildInfo(invite.Guild)}", "", "");
        SceneManager.Instance.PushScene(GuildDetailsSceneModel.ViewPublicGuild(invite.Guild, [], fromInvite: true));
    }

    private void OnGuildInviteDetailsDeclined(InboxGuildInvite invite)
    {
        var title = $"{InputGuildCustomMessage.DEFAULT_GUILD_INVITE_REJECT_TITLE}";
        StartRoutine(InputGuildCustomMessage.Write("Guild Invite Declined Custom Message Modal", title, input =>
        {
            input.Setup($"{InputGuildCustomMessage.DECLINE}", $"{InputGuildCustomMessage.DEFAULT_GUILD_CUSTOM_MESSAGE_PLACEHOLDER}", "",
                sendDefaultTextIfBlank: false, 0, ConfigManager.Data.GuildSettings.MaxDescriptionLength);
            input.PrefixString = InputGuildCustomMessage.DEFAULT_GUILD_INVITE_REJECT_PREFIX.Format(ProfileManager.Player.BasicInfo!.Display,
                invite.Guild.Display);
        }, (message, refused) => Decline(invite, message, refused)));
    }

    private IEnumerator Decline(InboxGuildInvite invite, string message, Action<Error?> refused)
    {
        var response = ThriftServer.Instance.Send(new GuildInviteDeclineRequest(invite.Guild.GuildId) { Message = message });
        yield return response.Blocking($"{GUILD_INVITE_DETAILS_REJECTING}");
        if (response.Payload is null) refused(null);
        else Analytics.Instance.GuildInviteReject(invite.Guild, $"{Scene.MessageCenter}");
        OnRefresh(null);
    }
}
