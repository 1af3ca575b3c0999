using QV.Config;

namespace QV.Server;

/// <summary>
/// Makes the places of a season final, once, as soon as it is over, and moves the guilds to the league of their next one. Nothing runs between
/// requests, so each request begins with it: whoever is paid, joins a guild or takes a seat afterwards, and in which order, changes no result.
/// </summary>
internal static class Settlement
{
    public static void SettleSeasons(this GameState game)
    {
        // Those that were settled while the machine's clock was ahead still run. Those that begin later are left alone, since the clock may be behind.
        game.Database.Run("UPDATE divisions SET settled = 0 WHERE settled = 1 AND season <= ?1 AND closes > ?1", game.UnixSeconds);
        foreach (var season in game.Database.All("SELECT leaderboard, season, league, number FROM divisions WHERE settled = 0 AND closes <= ?1 ORDER BY season",
            static row => (Leaderboard: row.GetString(0), Season: row.GetInt64(1), League: row.GetString(2), Number: row.GetInt32(3)), game.UnixSeconds)
            .GroupBy(static division => (division.Leaderboard, division.Season)))
        {
            var (id, start) = season.Key;
            // A release may have removed it. Then nobody can see or win anything.
            var leaderboard = (ILeaderboard?)game.Config.GuildLeaderboards.GetValueOrDefault(id) ?? game.Config.Leaderboards.GetValueOrDefault(id);
            if (leaderboard is not null && game.Ranks(leaderboard))
            {
                if (game.Standings.RulesOf(leaderboard).Source == ScoreSource.GuildWars) GuildWarStandings.Settle(GuildWarCalendar.IdOf(id, start), game);
                foreach (var (_, _, league, number) in season)
                    game.Settle(game.Standings.FindDivision(leaderboard, Season.Endless with { Id = start }, league, number)!, leaderboard);
            }
            else game.Database.Run("UPDATE divisions SET settled = 1 WHERE leaderboard = ?1 AND season = ?2", id, start);
        }
    }

    private static void Settle(this GameState game, Division division, ILeaderboard leaderboard)
    {
        var guilds = leaderboard is GuildLeaderboard ? game.Standings.ReadGuilds(division) : [];
        foreach (var (id, _) in guilds) game.FindShared<Guild>(id)?.LetBotsScore(division, leaderboard, game);
        game.Standings.Settle(division, leaderboard);
        foreach (var (id, paid) in guilds)
            if (game.FindShared<Guild>(id) is { } guild) guild.Move(division.Season, (GuildLeaderboard)leaderboard, paid, game);
    }

    /// <summary>Sets the league of the guild's next season, and notes who gets the prize for leaders.</summary>
    /// <param name="paid">What earlier versions have stored: 1 if the guild has moved, 2 if its leader has the prize, too.</param>
    private static void Move(this Guild guild, long season, GuildLeaderboard leaderboard, int paid, GameState game)
    {
        var id = guild.Info.GuildId;
        if (paid < 1 && SeasonResult.Find(id, leaderboard, season, usualScore: null, game) is { } result)
        {
            (guild.Info.ProvisionalGuildLeaderboardPlacements ??= [])[leaderboard.LeaderboardId] = result.NextLeague(out _);
            if (((GuildLeaderboardLeague)result.League).RibbonForPosition(result.Position)?.RewardFrameAssetId is { Length: > 0 } frame
                && game.Standings.RulesOf(leaderboard).Source == ScoreSource.GuildWars) guild.Info.FrameAssetId = frame;
        }
        if (paid < 2 && guild.Members.FirstOrDefault(member => member.Value.MemberType == game.Config.GuildSettings.GuildLeaderType).Key is { } leader)
            game.Database.Run("UPDATE standings SET leader = ?4 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3", leaderboard.LeaderboardId, season, id,
                leader);
    }
}
