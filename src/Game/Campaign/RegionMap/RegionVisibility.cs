using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while a region is in that state.</summary>
public sealed class RegionVisibility : RegionElement
{
    public enum Modes { Unlocked, Locked, Completed, NotCompleted, Mastered, NotMastered, Reward, NoReward, HighestUnlocked }

    [Set] public Modes Mode { get; set; }

    public override void Setup(Region region, AssetLoader? loader, Component source) => Object.Active = Mode switch
    {
        Modes.Unlocked => region.IsUnlocked(),
        Modes.Locked => !region.IsUnlocked(),
        Modes.Completed => region.IsCompleted(),
        Modes.NotCompleted => !region.IsCompleted(),
        Modes.Mastered => region.IsMastered(),
        Modes.NotMastered => !region.IsMastered(),
        Modes.Reward => region.RewardCurrencyId != "",
        Modes.NoReward => region.RewardCurrencyId == "",
        Modes.HighestUnlocked => ProfileManager.Player.GetHighestUnlockedRegionId(region.WorldId) == region.RegionId,
        _ => Object.Active,
    };
}
