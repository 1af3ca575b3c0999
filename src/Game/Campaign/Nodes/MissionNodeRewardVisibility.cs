using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if the mission has that featured reward.</summary>
public sealed class MissionNodeRewardVisibility : MissionNodeElement
{
    [Set] public Mission.FeaturedRewardCategory Category { get; set; }

    /// <summary>Counted from 1; 0 for any reward.</summary>
    [Set] public int Index { get; set; }

    [Set] public bool Invert { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        var rewards = mission.Featured(Category);
        var hasReward = Index == 0 ? rewards.Exists(static reward => reward.Type != LootItemType.Nothing)
            : rewards.ElementAtOrDefault(Index - 1) is { Id: not null, Type: not LootItemType.Nothing };
        Object.Active = hasReward != Invert;
    }
}
