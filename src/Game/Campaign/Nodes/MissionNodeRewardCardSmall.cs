using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one of the mission's featured rewards on a small card.</summary>
public sealed class MissionNodeRewardCardSmall : MissionNodeCard
{
    [Set] public Mission.FeaturedRewardCategory Category { get; set; }

    /// <inheritdoc cref="MissionNodeRewardCard.Index"/>
    [Set] public int Index { get; set; }

    [Set] public bool Tappable { get; set; }
    [Set] public bool ClipHero { get; set; } = true;

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        if (mission.Featured(Category).ElementAtOrDefault(Index - 1) is not { Id: not null } reward) return;
        var card = ChromeManager.Instance.Cards.MakeCard<GenericCardSmall>(track: true);
        card.Setup($"*{CardUtil.KeyForLoot(reward.Type, reward.Id, reward.Amount)}", Tappable, ClipHero, showAmount: true);
        Show(card);
    }
}
