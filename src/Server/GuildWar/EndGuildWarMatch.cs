using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Ends a match, which is the owner, and gives both guilds their trophies.</summary>
public sealed class EndGuildWarMatch : Act
{
    private const int Victory = 20, Defeat = 10;

    public override string Kind => "warEnd";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { Season: { } seasonId, Sides: [var one, var other] } match || one.Result is not null) return;
        var season = game.Shared<GuildWarSeason>(seasonId);
        var lead = match.KillsOf(one, game) - match.KillsOf(other, game);
        foreach (var (side, difference) in new[] { (one, lead), (other, -lead) })
        {
            var guild = side.Guild!.GuildId;
            // Clear results count up to twice as much.
            var change = difference > 0 ? Victory + Math.Min(difference, Victory) : difference < 0 ? -Defeat - Math.Min(-difference / 2, Defeat) : 0;
            var before = GuildWarStandings.TrophiesOf(guild, seasonId, season, match.Day, game);
            change = (int)Math.Max(change, -before);
            if (!season.Trophies.TryGetValue(guild, out var days)) season.Trophies[guild] = days = [];
            days[match.Day] = change;
            side.Result = new(before + change, change);
            side.LockedUntil.Clear();
            foreach (var player in side.Players) player.Attacker = null;
            if (difference != 0 && game.FindShared<Guild>(guild) is { } members && members.HasPlayers(game))
                members.Comment(game, difference > 0 ? BotLines.WarWon : BotLines.WarLost);
        }
    }
}
