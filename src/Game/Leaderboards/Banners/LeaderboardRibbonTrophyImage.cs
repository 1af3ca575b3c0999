using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the trophy of a ribbon.</summary>
public sealed class LeaderboardRibbonTrophyImage : LeaderboardRibbonElement
{
    public override void Setup(ILeaderboardRibbon ribbon, Component source) =>
        Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Assets.GetValueOrDefault(ribbon.TrophyAssetId));
}
