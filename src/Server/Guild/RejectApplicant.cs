using QV.Protocol.Guild;

namespace QV.Server;

public sealed class RejectApplicant : Handler<GuildRejectMemberRequest, GuildRejectMemberResponse>
{
    public override GuildRejectMemberResponse Handle(GuildRejectMemberRequest request, Player player)
    {
        var guild = player.RequireOfficersGuild();
        var note = GuildForm.ReadNote(request.Message, player);
        if (!guild.RemoveApplication(request.GamerId, player.Game) || player.Game.Find(request.GamerId) is not { } applicant) return new();
        guild.Announce(player.Game, GuildNews.Refused, applicant.Name);
        applicant.SendAnswer(LetterIds.GuildRefused, LetterIds.GuildRefusedNote, guild, player, note);
        return new();
    }
}
