using QV.Config;

namespace QV.Server;

/// <summary>
/// What the members of guilds score for them. That of bots follows from season and time, like the scores of rivals. It is stored when somebody looks.
/// </summary>
internal static class Contributions
{
    /// <summary>Notes what a member has done for the guild. Players who have left it are paid for that, too.</summary>
    /// <param name="season">The id of a <see cref="Season"/>.</param>
    public static void Credit(this GameState game, string guild, string member, long points, ILeaderboard leaderboard, long season) =>
        game.Database.Run("""
            INSERT INTO contributions (leaderboard, season, guild, player, score, reached, paid) VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7)
            ON CONFLICT (leaderboard, season, guild, player) DO UPDATE SET score = score + ?5, reached = ?6
            """, leaderboard.LeaderboardId, season, guild, member, points, game.UnixSeconds, game.IsBot(member) ? 1 : 0);

    /// <summary>
    /// Notes who was a member at the end of a season, so that those who haven't scored are paid, too. Players who were away for long before it are left
    /// out: otherwise each season would store a prize for everybody who never comes back.
    /// </summary>
    public static void NoteMembers(this Guild guild, Division season, GameState game)
    {
        var since = season.Season - (long)Membership.LongestAbsence.TotalSeconds;
        foreach (var (id, _) in guild.Members.Where(member => member.Value.JoinTime.ToDateTime().UnixSeconds < season.Ends))
            game.Database.Run("""
                INSERT OR IGNORE INTO contributions (leaderboard, season, guild, player, score, reached)
                    SELECT ?1, ?2, ?3, id, 0, ?5 FROM players WHERE id = ?4 AND bot = 0 AND active >= ?6
                """, season.Leaderboard, season.Season, guild.Info.GuildId, id, game.UnixSeconds, since);
    }

    /// <summary>Adds what the bots of a guild have scored since the last time.</summary>
    public static void LetBotsScore(this Guild guild, Division division, ILeaderboard leaderboard, GameState game)
    {
        var stored = game.ReadContributions(guild.Info.GuildId, division.Season, leaderboard);
        var scores = game.FindNewScores(guild, division, leaderboard, stored).ToList();
        foreach (var (bot, score) in scores) game.Credit(guild.Info.GuildId, bot, score, leaderboard, division.Season);
        if (scores.Count > 0) game.Standings.Add(guild.Info.GuildId, scores.Sum(static bot => bot.Score), leaderboard, division.Season);
    }

    /// <summary>Adds what the bots of a guild have scored in the running seasons. It would be lost when they leave.</summary>
    public static void LetBotsScore(this Guild guild, GameState game)
    {
        foreach (var leaderboard in game.Config.GuildLeaderboards.Values)
            if (game.FindVisibleSeason(leaderboard) is { } season && game.Standings.FindDivisionOf(guild.Info.GuildId, leaderboard, season) is { } division)
                guild.LetBotsScore(division, leaderboard, game);
    }

    /// <summary>Returns what each member has scored for a guild until now, also those who have left.</summary>
    public static Dictionary<string, Standing> FindContributions(this GameState game, string guildId, Season season, ILeaderboard leaderboard)
    {
        var contributions = game.ReadContributions(guildId, season.Id, leaderboard);
        if (game.FindShared<Guild>(guildId) is not { } guild) return contributions;
        // Before the first battle of a player, the guild has no place.
        var division = game.Standings.FindDivisionOf(guildId, leaderboard, season)
            ?? game.Standings.FindDivision(leaderboard, season, guild.LeagueOf(leaderboard, game), 0);
        if (division is null) return contributions;
        foreach (var (bot, score) in game.FindNewScores(guild, division, leaderboard, contributions).ToList())
            contributions[bot] = new(contributions.GetValueOrDefault(bot).Score + score, game.UnixSeconds, bot);
        return contributions;
    }

    private static Dictionary<string, Standing> ReadContributions(this GameState game, string guild, long season, ILeaderboard leaderboard) =>
        game.Database.All("SELECT player, score, reached FROM contributions WHERE leaderboard = ?1 AND season = ?2 AND guild = ?3",
            static row => new Standing(row.GetInt64(1), row.GetInt64(2), row.GetString(0)), game.Standings.IdOf(leaderboard), season, guild)
            .ToDictionary(static row => row.Entrant);

    private static IEnumerable<(string Bot, long Score)> FindNewScores(this GameState game, Guild guild, Division division, ILeaderboard leaderboard,
        Dictionary<string, Standing> stored)
    {
        if (division.IsSettled || game.Standings.RulesOf(leaderboard).Source != ScoreSource.Battles) return [];
        return from member in guild.Members
               where game.IsBot(member.Key)
               let last = DateTime.UnixEpoch.AddSeconds(stored.GetValueOrDefault(member.Key).Reached)
               let joined = member.Value.JoinTime.ToDateTime()
               let score = game.Standings.Rivals.ScoreForGuild(member.Key, last > joined ? last : joined, division, leaderboard)
               where score > 0
               select (member.Key, score);
    }
}
