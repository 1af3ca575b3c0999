using QV.Config;

namespace QV;

/// <summary>Where the player or the player's guild stands on a leaderboard.</summary>
/// <param name="Position">Counted from 0.</param>
public readonly record struct StandingPlace(ILeaderboardLeague? League, int Division, int Position, int Total, long Score)
{
    public ILeaderboardRibbon? Ribbon => League?.RibbonAt(Position);

    /// <summary>Returns the leaderboard of players or guilds with that id.</summary>
    public static ILeaderboard? FindLeaderboard(string id) =>
        ConfigManager.Data is not { } data ? null : data.Leaderboards.GetValueOrDefault(id) ?? (ILeaderboard?)data.GuildLeaderboards.GetValueOrDefault(id);

    /// <returns>Null before the first score of the season.</returns>
    public static StandingPlace? Find(ILeaderboard leaderboard)
    {
        var (player, id) = (ProfileManager.Player, leaderboard.LeaderboardId);
        if (leaderboard is Leaderboard)
            return player?.Leaderboards?.GetValueOrDefault(id) is { YourPlacement: >= 0 } own
                ? new(leaderboard.FindLeague(own.LeaderboardLeagueId), own.DivisionId, own.YourPlacement, own.TotalPlayers, own.YourScore) : null;
        return GuildLeaderboardUtils.GetProfileLeaderboard(id, player) is { YourGuildPlacement: >= 0 } entry
            ? new(leaderboard.FindLeague(entry.GuildLeaderboardLeagueId), entry.DivisionId, entry.YourGuildPlacement, entry.TotalGuilds, entry.YourGuildScore)
                : null;
    }

    /// <summary>Returns the league in which the first score will count; null if it is unknown.</summary>
    public static ILeaderboardLeague? FindProvisionalLeague(ILeaderboard leaderboard)
    {
        var player = ProfileManager.Player;
        var guild = player is { InGuild: true } ? player.GuildInfo : null;
        var leagues = leaderboard is Leaderboard ? player?.ProvisionalLeaderboardPlacements : guild?.ProvisionalGuildLeaderboardPlacements;
        return leaderboard.FindLeague(leagues?.GetValueOrDefault(leaderboard.LeaderboardId));
    }

    /// <summary>Returns the names and scores of the best in a division: the own one, or else the top league's first.</summary>
    public static List<(string Name, long Score)> FindTop(ILeaderboard leaderboard, StandingPlace? place)
    {
        var (player, id, division) = (ProfileManager.Player, leaderboard.LeaderboardId, place?.Division ?? 0);
        var league = place?.League?.LeaderboardLeagueId ?? leaderboard.TopLeagueId ?? "";
        return leaderboard is Leaderboard
            ? [.. (player?.LeaderboardTopN?.GetValueOrDefault(new(id, league, division)) ?? []).Select(static row => (row.Player?.Display ?? "", row.Score))]
            : [.. (player?.GuildLeaderboardTopN?.GetValueOrDefault(new(id, league, division)) ?? [])
                .Select(static row => (row.GuildInfo?.Display ?? "", row.Score))];
    }
}
