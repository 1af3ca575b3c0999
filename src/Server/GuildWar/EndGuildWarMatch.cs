namespace QV.Server;

/// <summary>Ends a match, which is the owner, and gives both guilds their trophies.</summary>
public sealed class EndGuildWarMatch : Act
{
    private const int Victory = 20, Defeat = 10;

    public override string Kind => "warEnd";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { Sides: [var one, var other] } match || one.Result is not null) return;
        // Attacks that have failed until now don't change the result.
        game.Cancel<AttackInGuildWar>(owner);
        var lead = match.KillsOf(one, game) - match.KillsOf(other, game);
        new AnnounceGuildWarTime().Perform(new(Kind, plan.Due) { Target = GuildNews.WarEnds }, owner, game);
        foreach (var (side, difference) in new[] { (one, lead), (other, -lead) })
        {
            var guild = side.Guild!.GuildId;
            // Clear results count up to twice as much.
            var change = difference > 0 ? Victory + Math.Min(difference, Victory) : difference < 0 ? -Defeat - Math.Min(-difference / 2, Defeat) : 0;
            side.Result = GuildWarStandings.Count(guild, change, match, game);
            side.LockedUntil.Clear();
            foreach (var player in side.Players) player.Attacker = null;
            if (difference != 0 && game.FindShared<Guild>(guild) is { } members && members.HasPlayers(game))
                members.Comment(game, difference > 0 ? GuildWarLines.WarWon : GuildWarLines.WarLost);
        }
    }
}
