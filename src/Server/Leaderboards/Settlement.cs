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
        game.ReopenSeasons();
        foreach (var (id, start) in game.Database.All("SELECT DISTINCT leaderboard, season FROM divisions WHERE settled = 0 AND closes <= ?1 ORDER BY season",
            static row => (row.GetString(0), row.GetInt64(1)), game.UnixSeconds))
        {
            // If the release lacks the leaderboard, the season waits for one that has it again.
            var leaderboard = (ILeaderboard?)game.Config.GuildLeaderboards.GetValueOrDefault(id) ?? game.Config.Leaderboards.GetValueOrDefault(id);
            if (leaderboard is null || !game.Ranks(leaderboard)) continue;
            if (game.Standings.RulesOf(leaderboard).Source == ScoreSource.GuildWars) GuildWarStandings.Settle(GuildWarCalendar.IdOf(id, start), game);
            foreach (var (league, number) in game.Database.All("SELECT league, number FROM divisions WHERE leaderboard = ?1 AND season = ?2 AND settled = 0",
                static row => (row.GetString(0), row.GetInt32(1)), id, start))
                game.Settle(game.Standings.FindDivision(leaderboard, Season.Endless with { Id = start }, league, number)!, leaderboard);
        }
    }

    /// <summary>
    /// Opens seasons again that were settled while the machine's clock was ahead, so that they are paid at their real end (<see cref="SeasonPayments"/>).
    /// Those that begin later are left alone, since the clock may be behind.
    /// </summary>
    private static void ReopenSeasons(this GameState game)
    {
        foreach (var (id, start) in game.Database.All("SELECT leaderboard, season FROM divisions WHERE settled = 1 AND season <= ?1 AND closes > ?1",
            static row => (row.GetString(0), row.GetInt64(1)), game.UnixSeconds).Distinct())
        {
            game.Database.Run("UPDATE divisions SET settled = 0 WHERE leaderboard = ?1 AND season = ?2", id, start);
            game.Database.Run("UPDATE standings SET paid = 0 WHERE leaderboard = ?1 AND season = ?2", id, start);
            game.Database.Run("""
                UPDATE contributions SET paid = 0 WHERE leaderboard = ?1 AND season = ?2 AND player NOT IN (SELECT id FROM players WHERE bot = 1)
                """, id, start);
        }
    }

    private static void Settle(this GameState game, Division division, ILeaderboard leaderboard)
    {
        var guilds = leaderboard is GuildLeaderboard ? game.Standings.ReadGuilds(division) : [];
        foreach (var (id, _) in guilds) game.FindShared<Guild>(id)?.LetBotsScore(division, leaderboard, game);
        game.Standings.Settle(division, leaderboard);
        // If a later season is over too, the guilds have moved since then. This one was opened again while the clock was behind.
        if (game.Database.Get<long>("SELECT count(*) FROM divisions WHERE leaderboard = ?1 AND season > ?2 AND settled = 1 AND closes <= ?3",
            division.Leaderboard, division.Season, game.UnixSeconds) > 0) return;
        foreach (var (id, paid) in guilds)
            if (game.FindShared<Guild>(id) is { } guild) guild.Move(division, (GuildLeaderboard)leaderboard, paid, game);
    }

    /// <summary>Sets the league of the guild's next season, and notes who gets the prizes for members and for the leader.</summary>
    /// <param name="paid">What earlier versions have stored: 1 if the guild has moved, 2 if its leader has the prize, too.</param>
    private static void Move(this Guild guild, Division division, GuildLeaderboard leaderboard, int paid, GameState game)
    {
        var (id, season) = (guild.Info.GuildId, division.Season);
        if (paid < 1 && SeasonResult.Find(id, leaderboard, season, usualScore: null, game) is { } result)
        {
            (guild.Info.ProvisionalGuildLeaderboardPlacements ??= [])[leaderboard.LeaderboardId] = result.NextLeague(out _);
            if (((GuildLeaderboardLeague)result.League).RibbonForPosition(result.Position)?.RewardFrameAssetId is { Length: > 0 } frame
                && game.Standings.RulesOf(leaderboard).Source == ScoreSource.GuildWars) guild.Info.FrameAssetId = frame;
        }
        if (paid == 2) return;
        guild.NoteMembers(division, game);
        if (guild.Members.FirstOrDefault(member => member.Value.MemberType == game.Config.GuildSettings.GuildLeaderType).Key is { } leader)
            game.Database.Run("UPDATE standings SET leader = ?4 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3", leaderboard.LeaderboardId, season, id,
                leader);
    }
}
