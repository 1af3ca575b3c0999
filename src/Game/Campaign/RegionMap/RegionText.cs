using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the values of a region, such as "{star.earned}/{star.total}".</summary>
public sealed class RegionText : RegionElement
{
    private static readonly string[] Names =
        ["display", "index", "reward.currency", "reward.amount", "star.earned", "star.total", "mission.completed", "mission.total"];

    private NamedFormat? _format;

    public override void Setup(Region region, AssetLoader? loader, Component source)
    {
        _format ??= new(Object.Need<Label>(), Names);
        _format.Fill(nameof(RegionText), () =>
        {
            var player = ProfileManager.Player;
            var hasReward = region.RewardCurrencyId != "";
            return
            [
                region.Display.ToString(), region.IndexInWorld,
                hasReward ? ConfigManager.Data.Currencies[region.RewardCurrencyId].Display.ToString() : "", hasReward ? region.RewardCurrencyAmount : 0,
                region.StarCount(player), region.MaxStars,
                player.GetRegionCompletedMissionCount(region.RegionId), region.GetTotalMissionCount(),
            ];
        });
    }
}
