using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

public sealed class AcceptApplicant : Handler<GuildAcceptMemberRequest, GuildAcceptMemberResponse>
{
    public override GuildAcceptMemberResponse Handle(GuildAcceptMemberRequest request, Player player)
    {
        var guild = player.RequireOfficersGuild();
        if (guild.Members.ContainsKey(request.GamerId)) return new();
        var note = GuildForm.ReadNote(request.Message, player);
        // Applications also end when the applicant joins another guild, or when another officer rejects them.
        if (!guild.Applications.ContainsKey(request.GamerId) || player.Game.Find(request.GamerId) is not { } applicant)
            throw Refusal.ForPlayer(player, ServerTexts.ApplicationGone);
        // Welcome would refuse this too, but in the applicant's language.
        if (guild.IsFull(player.Game)) throw Refusal.ForPlayer(player, ServerTexts.GuildFull, ErrorReason.Guild_NoRoomAvailable);
        guild.Welcome(applicant);
        applicant.SendAnswer(LetterIds.GuildAccepted, LetterIds.GuildAcceptedNote, guild, player, note);
        return new();
    }
}
