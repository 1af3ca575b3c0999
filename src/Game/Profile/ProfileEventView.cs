using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The placement of a player on a leaderboard, and beside it that of the player's guild.</summary>
public sealed class ProfileEventView : PoolableObject
{
    private PlayerProfileLeaderboardShowcase _leaderboardShowcase = null!;

    [Set] public required Label HeaderText { get; init; }
    [Set] public required ProfileStandingView Leaderboard { get; init; }
    [Set] public required ProfileStandingView GuildLeaderboard { get; init; }

    public int DisplayOrder => _leaderboardShowcase.DisplayOrder;

    private static Data Data => ConfigManager.Data;

    public void InitWithShowcase(PlayerProfileLeaderboardShowcase showcase) => _leaderboardShowcase = showcase;

    /// <summary>Hides the view if neither the player nor the guild is on the leaderboard.</summary>
    public void Setup(Player player)
    {
        HeaderText.Text = $"{_leaderboardShowcase.Display}";
        var isListed = ShowPlayer(player.Leaderboards?.GetValueOrDefault(_leaderboardShowcase.LeaderboardId));
        Object.Active = ShowGuild(player.InGuild ? player.GuildInfo!.GuildLeaderboards.GetValueOrDefault(_leaderboardShowcase.GuildLeaderboardId) : null)
            || isListed;
    }

    private bool ShowPlayer(Profile.Leaderboard? record)
    {
        Leaderboard.Object.Active = record is not null;
        if (record is null) return false;
        var league = Data.Leaderboards.GetValueOrDefault(record.LeaderboardId)?.Leagues?.GetValueOrDefault(record.LeaderboardLeagueId);
        Leaderboard.Show(league, record.YourPlacement, record.TotalPlayers, record.YourScore, isNamed: true);
        return true;
    }

    private bool ShowGuild(Profile.GuildLeaderboard? record)
    {
        GuildLeaderboard.Object.Active = record is not null;
        if (record is null) return false;
        var leagues = Data.GuildLeaderboards.GetValueOrDefault(record.GuildLeaderboardId)?.Leagues;
        var league = leagues?.GetValueOrDefault(record.GuildLeaderboardLeagueId ?? "");
        GuildLeaderboard.Show(league, record.YourGuildPlacement, record.TotalGuilds, record.YourGuildScore, isNamed: leagues is { Count: > 1 });
        return true;
    }
}
