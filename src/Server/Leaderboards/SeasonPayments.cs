using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Pays players for the seasons of leaderboards that have ended, and moves them to the league of the next one.</summary>
internal static class SeasonPayments
{
    /// <summary>Pays the seasons in which the player has scored alone.</summary>
    public static void PaySeasons(this Player player)
    {
        var game = player.Game;
        foreach (var (id, season, closes) in game.Database.All("""
            SELECT s.leaderboard, s.season, d.closes FROM standings s
            JOIN divisions d ON d.leaderboard = s.leaderboard AND d.season = s.season AND d.league = s.league AND d.number = s.division
            WHERE s.entrant = ?1 AND s.paid = 0 AND d.closes <= ?2 ORDER BY s.season
            """, static row => (row.GetString(0), row.GetInt64(1), row.GetInt64(2)), player.Id, game.UnixSeconds))
        {
            // If the release lacks the leaderboard, the prize waits for one that has it again.
            if (!game.Config.Leaderboards.TryGetValue(id, out var leaderboard) || !game.Ranks(leaderboard)) continue;
            game.Database.Run("UPDATE standings SET paid = 1 WHERE leaderboard = ?1 AND season = ?2 AND entrant = ?3", id, season, player.Id);
            if (player.IsPaidSince(id, closes)) continue;
            var usual = player.FindPayment(id, season)?.UsualScore ?? player.Notes.UsualScores.GetValueOrDefault(id);
            if (SeasonResult.Find(player.Id, leaderboard, season, usual, game) is not { } result) continue;
            var next = result.NextLeague(out var ending);
            // If a release has changed the times, a later season may have ended first. Its league counts.
            if (player.IsPaidSince(id, season)) ending = ServerTexts.SeasonStay;
            else
            {
                (player.Profile.ProvisionalLeaderboardPlacements ??= [])[id] = next;
                player.Notes.UsualScores[id] = usual == 0 ? result.Score : (usual + result.Score) / 2;
            }
            if (player.TryNotePayment(result, season, usual))
                player.SendLetter(result, ((LeaderboardLeague)result.League).RibbonForPosition(result.Position)?.Rewards ?? [], ending);
        }
    }

    /// <summary>
    /// Pays the player's part of the seasons of guilds. Those who have changed guilds are paid for the one to which they have contributed most.
    /// Whoever led it at the end of the season gets the leader's rewards too.
    /// </summary>
    public static void PayGuildSeasons(this Player player)
    {
        var game = player.Game;
        HashSet<(string, long)> paid = [];
        foreach (var (id, season, guild, isLeader, closes) in game.Database.All("""
            SELECT c.leaderboard, c.season, c.guild, s.leader IS ?1, d.closes FROM contributions c
            JOIN standings s ON s.leaderboard = c.leaderboard AND s.season = c.season AND s.entrant = c.guild
            JOIN divisions d ON d.leaderboard = s.leaderboard AND d.season = s.season AND d.league = s.league AND d.number = s.division
            WHERE c.player = ?1 AND c.paid = 0 AND d.closes <= ?2 ORDER BY c.season, c.score DESC, c.reached
            """, static row => (row.GetString(0), row.GetInt64(1), row.GetString(2), row.GetBoolean(3), row.GetInt64(4)), player.Id,
            game.UnixSeconds))
        {
            if (!game.Config.GuildLeaderboards.TryGetValue(id, out var leaderboard) || !game.Ranks(leaderboard)) continue;
            game.Database.Run("UPDATE contributions SET paid = 1 WHERE leaderboard = ?1 AND season = ?2 AND guild = ?3 AND player = ?4", id, season, guild,
                player.Id);
            if (SeasonResult.Find(guild, leaderboard, season, usualScore: null, game) is not { } result || !paid.Add((id, season))
                || player.IsPaidSince(id, closes) || !player.TryNotePayment(result, season, usualScore: 0)) continue;
            var ribbon = ((GuildLeaderboardLeague)result.League).RibbonForPosition(result.Position);
            _ = result.NextLeague(out var ending);
            player.SendLetter(result, [.. ribbon?.MemberRewards ?? [], .. isLeader ? ribbon?.LeaderRewards ?? [] : []], ending);
        }
    }

    /// <summary>
    /// Whether a season is paid that has begun after this time. Seasons that had closed by then were paid before, and were opened again while the
    /// machine's clock was behind.
    /// </summary>
    private static bool IsPaidSince(this Player player, string leaderboard, long time) =>
        player.Notes.LastPayments.GetValueOrDefault(leaderboard) is { } payment && payment.Season > time && payment.Season <= player.Game.UnixSeconds;

    private static SeasonPayment? FindPayment(this Player player, string leaderboard, long season) =>
        player.Notes.LastPayments.GetValueOrDefault(leaderboard) is { } payment && payment.Season == season ? payment : null;

    /// <summary>
    /// Notes the place that is paid. Returns false if one as good was paid already, when the season seemed to be over since the machine's clock was ahead.
    /// </summary>
    private static bool TryNotePayment(this Player player, SeasonResult result, long season, long usualScore)
    {
        var id = result.Leaderboard.LeaderboardId;
        if (player.FindPayment(id, season)?.Position <= result.Position) return false;
        player.Notes.LastPayments[id] = new(season, result.Position, usualScore);
        return true;
    }

    /// <summary>Sends the prizes. Each ribbon of the league has a letter of its own.</summary>
    private static void SendLetter(this Player player, SeasonResult result, IEnumerable<ILeaderboardReward> rewards, LocalizedString ending)
    {
        var letters = player.Game.Standings.RulesOf(result.Leaderboard).LetterIds;
        if (letters.Count == 0) return;
        var ribbon = result.League.RibbonAt(result.Position) is { } found ? Array.IndexOf(result.League.RibbonIds, found.LeaderboardRibbonId) : 0;
        player.SendLetter(letters[Math.Clamp(ribbon, 0, letters.Count - 1)],
            rewards.Select(static reward => Reward.FromConfig(reward.RewardType, reward.RewardId, reward.RewardAmount)),
            result.Position + 1, result.Entrants, result.Score, result.Leaderboard.Display, ending);
    }
}
