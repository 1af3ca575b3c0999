namespace QV.Config;

public static class LeaderboardExtensions
{
    extension(ILeaderboard leaderboard)
    {
        /// <summary>The leagues, from the top league to the bottom league.</summary>
        public IEnumerable<ILeaderboardLeague> AllLeagues => leaderboard.LeagueIds.Select(id => leaderboard.FindLeague(id)!);

        public ILeaderboardLeague? HighestLeague => leaderboard.LeagueIds is [var first, ..] ? leaderboard.FindLeague(first) : null;

        /// <summary>The league in which all start.</summary>
        public ILeaderboardLeague? LowestLeague => leaderboard.LeagueIds is [.., var last] ? leaderboard.FindLeague(last) : null;
    }

    extension(ILeaderboardLeague league)
    {
        /// <summary>The ribbons, from the highest position.</summary>
        public IEnumerable<ILeaderboardRibbon> AllRibbons => league.RibbonIds.Select(league.FindRibbon);

        /// <summary>Whether an entrant at this position, counted from 0, rises into the next league.</summary>
        public bool Promotes(int position, int entrants) => position >= 0 && entrants >= league.MinEntrants && position < league.PromoteCountPositions;

        public bool Demotes(int position, int entrants) =>
            position >= 0 && entrants >= league.MinEntrants && entrants - position <= league.DemoteCountPositions;
    }
}
