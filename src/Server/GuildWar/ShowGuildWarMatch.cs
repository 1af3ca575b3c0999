using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Returns both sides of a match, as they are now or as it has ended.</summary>
public sealed class ShowGuildWarMatch : Handler<GuildWarMatchDetailsRequest, GuildWarMatchDetailsResponse>, IQuery
{
    public override GuildWarMatchDetailsResponse Handle(GuildWarMatchDetailsRequest request, Player player)
    {
        // Whoever looks at a match is in no battle. The end of the last one may never have been reported.
        player.Battles.UnlockDefender();
        var match = GuildWars.Find(player, request.MatchId);
        if (match.EndTime.ToDateTime() > player.Game.Now) GuildWarBots.PlanNextAttack(request.MatchId, StageGuildWarAttack.First, player.Game);
        // If the release lacks the leaderboard, the match waits for one that has it again.
        if (match.IsRanked(player.Game)) player.Game.PerformDue(request.MatchId);
        return match.DetailsFor(player, request.MatchId, request.PollTags);
    }
}
