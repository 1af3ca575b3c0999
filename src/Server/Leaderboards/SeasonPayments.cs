using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Pays players for the seasons of leaderboards that have ended, and moves them and their guilds to the league of the next one.</summary>
internal static class SeasonPayments
{
    /// <summary>What a guild's standing stores in "paid" after the season: its league is set, and its leader has the rewards of leaders.</summary>
    private const int HasMoved = 1, HasPaidLeader = 2;

    /// <summary>How a player or guild has ended a season.</summary>
    /// <param name="Position">Counted from 0.</param>
    private readonly record struct Result(ILeaderboard Leaderboard, ILeaderboardLeague League, long Score, int Position, int Entrants);

    /// <summary>Pays the seasons in which the player has scored alone.</summary>
    public static void PaySeasons(this Player player)
    {
        var game = player.Game;
        foreach (var (id, season, league, division) in game.Database.All("""
            SELECT s.leaderboard, s.season, s.league, s.division FROM standings s
            JOIN divisions d ON d.leaderboard = s.leaderboard AND d.season = s.season AND d.league = s.league AND d.number = s.division
            WHERE s.entrant = ?1 AND s.paid = 0 AND d.closes <= ?2 ORDER BY s.season
            """, static row => (row.GetString(0), row.GetInt64(1), row.GetString(2), row.GetInt32(3)), player.Id, game.UnixSeconds))
        {
            game.Database.Run("UPDATE standings SET paid = 1 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3", id, season, player.Id);
            var usual = player.Notes.UsualScores.GetValueOrDefault(id);
            if (!game.Config.Leaderboards.TryGetValue(id, out var leaderboard)
                || FindResult(player.Id, leaderboard, season, league, division, usual, game) is not { } result) continue;
            (player.Profile.ProvisionalLeaderboardPlacements ??= [])[id] = NextLeague(result, out var ending);
            player.Notes.UsualScores[id] = usual == 0 ? result.Score : (usual + result.Score) / 2;
            player.SendLetter(result, ((LeaderboardLeague)result.League).RibbonForPosition(result.Position)?.Rewards ?? [], ending);
        }
    }

    /// <summary>
    /// Pays the player's part of the seasons of guilds. Those who have changed guilds are paid for the one to which they have contributed most.
    /// Whoever leads the guild then gets the leader's rewards too, once.
    /// </summary>
    public static void PayGuildSeasons(this Player player)
    {
        var game = player.Game;
        HashSet<(string, long)> paid = [];
        foreach (var (id, season, guildId, league, division) in game.Database.All("""
            SELECT c.leaderboard, c.season, c.guild, s.league, s.division FROM contributions c
            JOIN standings s ON s.leaderboard = c.leaderboard AND s.season = c.season AND s.entrant = c.guild
            JOIN divisions d ON d.leaderboard = s.leaderboard AND d.season = s.season AND d.league = s.league AND d.number = s.division
            WHERE c.player = ?1 AND c.paid = 0 AND d.closes <= ?2 ORDER BY c.season, c.score DESC, c.reached
            """, static row => (row.GetString(0), row.GetInt64(1), row.GetString(2), row.GetString(3), row.GetInt32(4)), player.Id, game.UnixSeconds))
        {
            game.Database.Run("UPDATE contributions SET paid = 1 WHERE leaderboard = ?1 AND season = ?2 AND guild = ?3 AND player = ?4", id, season,
                guildId, player.Id);
            if (!game.Config.GuildLeaderboards.TryGetValue(id, out var leaderboard)) continue;
            var isWar = game.Standings.RulesOf(leaderboard).Source == ScoreSource.GuildWars;
            if (isWar) GuildWarStandings.Settle(GuildWarCalendar.IdOf(id, season), game);
            else if (game.Standings.FindDivision(leaderboard, Season.Endless with { Id = season }, league, division) is { } rivals)
                game.LetBotsScore(rivals, leaderboard);
            if (FindResult(guildId, leaderboard, season, league, division, usualScore: null, game) is not { } result) continue;
            var (next, guild) = (NextLeague(result, out var ending), game.FindShared<Guild>(guildId));
            var ribbon = ((GuildLeaderboardLeague)result.League).RibbonForPosition(result.Position);
            // The first member who is paid moves the guild.
            if (guild is not null && IsFirstTo(HasMoved))
            {
                (guild.Info.ProvisionalGuildLeaderboardPlacements ??= [])[id] = next;
                if (isWar && ribbon?.RewardFrameAssetId is { Length: > 0 } frame) guild.Info.FrameAssetId = frame;
            }
            if (!paid.Add((id, season))) continue;
            // The members may hand the guild over before all of them are paid.
            var isLeader = guild?.Members.GetValueOrDefault(player.Id)?.MemberType == game.Config.GuildSettings.GuildLeaderType && IsFirstTo(HasPaidLeader);
            player.SendLetter(result, [.. ribbon?.MemberRewards ?? [], .. isLeader ? ribbon?.LeaderRewards ?? [] : []], ending);

            bool IsFirstTo(int step) => game.Database.Run(
                "UPDATE standings SET paid = ?4 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3 AND paid < ?4", id, season, guildId, step) > 0;
        }
    }

    /// <param name="usualScore">Chooses the league if a release has removed the one of that season. By default, the score does.</param>
    private static Result? FindResult(string entrant, ILeaderboard leaderboard, long season, string league, int number, long? usualScore, GameState game)
    {
        var standings = game.Standings;
        if (!game.Ranks(leaderboard)) return null;
        if (standings.FindDivision(leaderboard, Season.Endless with { Id = season }, league, number) is not { } division) return null;
        var standing = standings.FindStanding(division, leaderboard, entrant)!.Value;
        return new(leaderboard, game.FindNearestLeague(leaderboard, league, usualScore ?? standing.Score), standing.Score,
            standings.PositionOf(standing, division, leaderboard), standings.CountEntrants(division, leaderboard));
    }

    /// <summary>Returns the league of the next season.</summary>
    /// <param name="ending">What the letter says about it.</param>
    private static string NextLeague(Result result, out LocalizedString ending)
    {
        var (leagues, league) = (result.Leaderboard.LeagueIds, result.League);
        var index = Array.IndexOf(leagues, league.LeaderboardLeagueId);
        var next = league.Promotes(result.Position, result.Entrants) ? Math.Max(0, index - 1)
            : league.Demotes(result.Position, result.Entrants) ? Math.Min(leagues.Length - 1, index + 1)
            : index;
        ending = next < index ? ServerTexts.SeasonUp : next > index ? ServerTexts.SeasonDown : ServerTexts.SeasonStay;
        return leagues[next];
    }

    /// <summary>Sends the prizes. Each ribbon of the league has a letter of its own.</summary>
    private static void SendLetter(this Player player, Result result, IEnumerable<ILeaderboardReward> rewards, LocalizedString ending)
    {
        var letters = player.Game.Standings.RulesOf(result.Leaderboard).LetterIds;
        if (letters.Count == 0) return;
        var ribbon = result.League.RibbonAt(result.Position) is { } found ? Array.IndexOf(result.League.RibbonIds, found.LeaderboardRibbonId) : 0;
        player.SendLetter(letters[Math.Clamp(ribbon, 0, letters.Count - 1)],
            rewards.Select(static reward => Reward.FromConfig(reward.RewardType, reward.RewardId, reward.RewardAmount)),
            result.Position + 1, result.Entrants, result.Score, result.Leaderboard.Display, ending);
    }
}
