using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows an objective of a raid boss, and what it pays. The elements below it tell its name, and who has met it.</summary>
public sealed class RaidBossObjectiveView : Component
{
    private const float MissedOpacity = 0.5f;

    private static readonly Vector2 LargeCard = new(84, 108);

    [Set] public required TemplateAssetView Header { get; init; }

    /// <summary>Contains the cards of the rewards.</summary>
    [Set] public required Group Rewards { get; init; }

    /// <param name="scores">Null for bosses that can be defeated.</param>
    public void Setup(RaidBossObjective objective, List<RaidBossReward> rewards, RaidBossObservable observable, RaidBossHsmData? scores, AssetLoader loader)
    {
        var boss = observable.RaidBoss;
        Header.Setup(loader, objective.HeaderTemplateIds ?? []);
        foreach (var element in Object.GetAllBelow<RaidBossObjectiveElement>(inactiveToo: true)) element.Setup(objective, observable, scores);
        Rewards.Opacity = boss.IsOngoing || RaidBossObjectives.WinnerIsMe(observable, objective) ? 1 : MissedOpacity;
        var damage = boss.BestDamageAsDoubleByMe;
        if (!objective.ThumbnailRewards) Rewards.Object.Need<GridGroup>().CellSize = LargeCard;
        foreach (var reward in rewards)
            CardOf(reward.For(ConfigManager.Data, objective, boss.Level, damage), objective.ThumbnailRewards).SetParent(Rewards.Object);
    }

    private static SceneObject CardOf(Profile.Reward reward, bool isSmall)
    {
        var key = LootUtils.KeyOf(reward);
        if (isSmall || CardUtil.CardFor(GenericCardId.Parse(key), isLarge: false) is not { } card)
        {
            var small = ChromeManager.Instance.Cards.MakeCard<GenericCardSmall>();
            small.Setup(key, tappable: true);
            return small.Object;
        }
        LootUtils.SetupDetails(card, reward);
        return card.Object;
    }
}
