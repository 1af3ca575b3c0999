using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The trophy for the player's position in a leaderboard.</summary>
public sealed class AssetLoadedLeaderboardRibbonTrophy : AssetLoadedImage
{
    [Set] public required string LeaderboardId { get; set; }

    /// <summary>Players without a position see the best trophy that they can win.</summary>
    [Set] public bool LoadTopRibbonIfProvisional { get; set; }

    protected override Asset? GetAsset() => FindRibbon(ProfileManager.Player) is { } ribbon ? ConfigManager.Data.Assets.Need(ribbon.TrophyAssetId) : null;

    private LeaderboardRibbon? FindRibbon(Profile.Player player)
    {
        var leaderboard = ConfigManager.Data.Leaderboards.Need(LeaderboardId);
        if (player.Leaderboards?.GetValueOrDefault(LeaderboardId) is { } entry)
            return leaderboard.Leagues!.Need(entry.LeaderboardLeagueId).RibbonForPosition(entry.YourPlacement);
        if (player.ProvisionalLeaderboardPlacements?.GetValueOrDefault(LeaderboardId) is not { } id) return leaderboard.BottomLeague?.BottomRibbon;
        var provisional = leaderboard.Leagues!.Need(id);
        return LoadTopRibbonIfProvisional ? provisional.TopRibbon : provisional.BottomRibbon;
    }
}
