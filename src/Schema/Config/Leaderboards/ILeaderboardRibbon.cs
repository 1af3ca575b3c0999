namespace QV.Config;

/// <summary>Consecutive positions of a league with the same rewards.</summary>
public interface ILeaderboardRibbon
{
    string LeaderboardId { get; }
    string? LeaderboardLeagueId { get; }
    string LeaderboardRibbonId { get; }
    LocalizedString Display { get; }

    /// <summary>Counted from 1.</summary>
    int PositionStart { get; }

    /// <summary>The last position; 0 if the ribbon has no end.</summary>
    int PositionEnd { get; }

    bool HasRewards { get; }
    string TrophyAssetId { get; }
    string BannerAssetId { get; }
    string SubchildBannerAssetId { get; }
    string RibbonColor { get; }
    string PlayerRibbonColor { get; }
}
