using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Where the player's guild stands.</summary>
public static class GuildLeaderboardUtils
{
    /// <param name="League">The guild's league, or the one that it will join; otherwise the top league. Null if there is none.</param>
    public readonly record struct Result(Profile.GuildLeaderboard? ProfileLeaderboard, GuildLeaderboardLeague? League, bool IsProvisionalLeague,
        int DivisionId);

    public static Result GetLeaderboardInfo(string id, Player? player, Data data)
    {
        if (data.GuildLeaderboards.GetValueOrDefault(id) is not { Leagues: { } leagues } leaderboard) return default;
        if (GetProfileLeaderboard(id, player) is { } entry)
            return new(entry, leagues.GetValueOrDefault(entry.GuildLeaderboardLeagueId ?? ""), false, entry.DivisionId);
        if (IsProvisionalLeaderboard(id, player))
            return new(null, leagues.GetValueOrDefault(player!.GuildInfo!.ProvisionalGuildLeaderboardPlacements![id]), true, 0);
        return new(null, leagues.GetValueOrDefault(leaderboard.TopLeagueId ?? ""), false, 0);
    }

    public static Profile.GuildLeaderboard? GetProfileLeaderboard(string id, Player? player) =>
        player is { InGuild: true } ? player.GuildInfo?.GuildLeaderboards.GetValueOrDefault(id) : null;

    public static bool PlacedInLeaderboard(string id, Player? player) =>
        GetProfileLeaderboard(id, player) is { } entry && entry.YourGuildPlacement < entry.TotalGuilds;

    /// <summary>Whether the guild has a league, but no score yet.</summary>
    public static bool IsProvisionalLeaderboard(string id, Player? player) =>
        player is { InGuild: true } && GetProfileLeaderboard(id, player) is null
            && player.GuildInfo?.ProvisionalGuildLeaderboardPlacements?.ContainsKey(id) == true;

    public static GuildLeaderboardLeague? GetLeague(string id, Player? player, Data data) => GetLeaderboardInfo(id, player, data).League;

    public static int GetDivision(string id, Player? player) => GetProfileLeaderboard(id, player)?.DivisionId ?? 0;

    public static long GetScore(string id, Player? player) => GetProfileLeaderboard(id, player)?.YourGuildScore ?? 0;
}
