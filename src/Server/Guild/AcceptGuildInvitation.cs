using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

public sealed class AcceptGuildInvitation : Handler<GuildInviteAcceptRequest, GuildInviteAcceptResponse>
{
    public override GuildInviteAcceptResponse Handle(GuildInviteAcceptRequest request, Player player)
    {
        if (player.Game.FindShared<Guild>(request.GuildId) is not { } guild)
            throw Refusal.ForPlayer(player, ServerTexts.GuildGone, ErrorReason.Guild_NotFound);
        if (guild.Members.ContainsKey(player.Id)) return new();
        if (player.Profile.InboxGuildInvites?.Find(invitation => invitation.Guild.GuildId == request.GuildId) is not { } invitation)
            throw Refusal.ForPlayer(player, ServerTexts.InvitationGone);
        var note = GuildForm.ReadAnswer(request.Message, ServerTexts.InvitationAccepted, guild, player);
        player.CheckJoinLimit(request.GuildId);
        guild.Welcome(player);
        if (note.Length > 0) player.Game.Find(invitation.Inviter.GamerId)?.SendLetter(LetterIds.InvitationAcceptedNote, guild.Info.Display, player.Name, note);
        return new();
    }
}
