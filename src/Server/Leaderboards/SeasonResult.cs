using QV.Config;

namespace QV.Server;

/// <summary>How a player or guild has ended a season.</summary>
/// <param name="Position">Counted from 0.</param>
internal readonly record struct SeasonResult(ILeaderboard Leaderboard, ILeaderboardLeague League, long Score, int Position, int Entrants)
{
    /// <param name="season">The id of a season that is settled.</param>
    /// <param name="usualScore">Chooses the league if a release has removed the one of that season. By default, the score does.</param>
    public static SeasonResult? Find(string entrant, ILeaderboard leaderboard, long season, long? usualScore, GameState game)
    {
        var standings = game.Standings;
        if (!game.Ranks(leaderboard) || standings.FindDivisionOf(entrant, leaderboard, Season.Endless with { Id = season }) is not { } division) return null;
        var standing = standings.FindStanding(division, leaderboard, entrant)!.Value;
        return new(leaderboard, game.FindNearestLeague(leaderboard, division.League, usualScore ?? standing.Score), standing.Score,
            standings.PositionOf(standing, division, leaderboard), standings.CountEntrants(division, leaderboard));
    }

    /// <summary>Returns the league of the next season.</summary>
    /// <param name="ending">What the letter says about it.</param>
    public string NextLeague(out LocalizedString ending)
    {
        var leagues = Leaderboard.LeagueIds;
        var index = Array.IndexOf(leagues, League.LeaderboardLeagueId);
        var next = League.Promotes(Position, Entrants) ? Math.Max(0, index - 1)
            : League.Demotes(Position, Entrants) ? Math.Min(leagues.Length - 1, index + 1)
            : index;
        ending = next < index ? ServerTexts.SeasonUp : next > index ? ServerTexts.SeasonDown : ServerTexts.SeasonStay;
        return leagues[next];
    }
}
