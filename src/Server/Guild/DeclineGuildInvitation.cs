using QV.Protocol.Guild;

namespace QV.Server;

public sealed class DeclineGuildInvitation : Handler<GuildInviteDeclineRequest, GuildInviteDeclineResponse>
{
    public override GuildInviteDeclineResponse Handle(GuildInviteDeclineRequest request, Player player)
    {
        var game = player.Game;
        if (player.Profile.InboxGuildInvites?.Find(other => other.Guild.GuildId == request.GuildId) is not { } invitation) return new();
        player.Profile.InboxGuildInvites.Remove(invitation);
        if (game.FindShared<Guild>(request.GuildId) is { } guild
            && GuildForm.ReadAnswer(request.Message, ServerTexts.InvitationDeclined, guild, player) is { Length: > 0 } note)
            game.Find(invitation.Inviter.GamerId)?.SendLetter(LetterIds.InvitationDeclinedNote, guild.Info.Display, player.Name, note);
        return new();
    }
}
