using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A picture that follows from the configuration and the player. Without one there is none.</summary>
public abstract class AssetLoadedImage : AssetLoadedElement
{
    public override void Setup(Component source) => Object.GetOrAdd<AsyncImage>().Setup(GetAsset());

    protected abstract Asset? GetAsset();
}

public sealed class AssetLoadedCurrencyImage : AssetLoadedImage
{
    public enum PictureSize { Small, Large }

    [Set] public string CurrencyId { get; set; } = "";
    [Set] public PictureSize AssetType { get; set; }

    protected override Asset? GetAsset()
    {
        if (CurrencyId == "") return null;
        var currency = ConfigManager.Data.Currencies.Need(CurrencyId);
        return AssetType == PictureSize.Large ? currency.LargeAsset : currency.Asset;
    }
}

/// <summary>The trophy for the player's place in a leaderboard.</summary>
public sealed class AssetLoadedLeaderboardRibbonTrophy : AssetLoadedImage
{
    [Set] public required string LeaderboardId { get; set; }

    /// <summary>Who has no place yet sees what there is to win.</summary>
    [Set] public bool LoadTopRibbonIfProvisional { get; set; }

    protected override Asset? GetAsset() => FindRibbon(ProfileManager.Player!) is { } ribbon ? ConfigManager.Data.Assets.Need(ribbon.TrophyAssetId) : null;

    private LeaderboardRibbon? FindRibbon(Profile.Player player)
    {
        var leaderboard = ConfigManager.Data.Leaderboards.Need(LeaderboardId);
        if (player.Leaderboards?.GetValueOrDefault(LeaderboardId) is { } entry)
        {
            var league = leaderboard.Leagues!.Need(entry.LeaderboardLeagueId);
            return league.RibbonIds.Select(id => league.Ribbons![id]).FirstOrDefault(ribbon => ribbon.PositionStart <= entry.YourPlacement && entry.YourPlacement <= ribbon.PositionEnd)
                ?? league.BottomRibbon;
        }
        if (player.ProvisionalLeaderboardPlacements?.GetValueOrDefault(LeaderboardId) is not { } id) return leaderboard.BottomLeague?.BottomRibbon;
        var provisional = leaderboard.Leagues!.Need(id);
        return LoadTopRibbonIfProvisional ? provisional.TopRibbon : provisional.BottomRibbon;
    }
}
