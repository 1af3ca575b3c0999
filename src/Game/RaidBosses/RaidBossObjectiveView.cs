using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows an objective of a raid boss, who has met it, and what it pays.</summary>
public sealed class RaidBossObjectiveView : Component
{
    private const float MissedOpacity = 0.5f;

    private static readonly Vector2 LargeCard = new(84, 108);

    [Set] public required TemplateAssetView Header { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Details { get; init; }

    /// <summary>Visible if the player has met it.</summary>
    [Set] public required SceneObject WonMark { get; init; }

    /// <summary>Contains the cards of the rewards.</summary>
    [Set] public required Group Rewards { get; init; }

    public void Setup(RaidBossObjective objective, List<RaidBossReward> rewards, RaidBossObservable observable)
    {
        var (boss, isMine) = (observable.RaidBoss, RaidBossObjectives.WinnerIsMe(observable, objective));
        Header.Setup(loader: null, objective.HeaderTemplateIds ?? []);
        (Title.Text, Details.Text) = ($"{objective.Display}", RaidBossObjectives.GetObjectiveDetailsDisplay(observable, objective));
        WonMark.Active = isMine;
        Rewards.Opacity = isMine || boss.IsOngoing ? 1 : MissedOpacity;
        var damage = boss.BestDamageAsDoubleByMe;
        if (!objective.ThumbnailRewards) Rewards.Object.Need<GridGroup>().CellSize = LargeCard;
        foreach (var reward in rewards)
            CardOf(reward.For(ConfigManager.Data, objective, boss.Level, damage), objective.ThumbnailRewards).SetParent(Rewards.Object);
    }

    private static SceneObject CardOf(Profile.Reward reward, bool isSmall)
    {
        var id = GenericCardId.Parse(CardUtil.KeyForLoot(reward.Type, reward.Id, reward.Amount));
        if (isSmall || CardUtil.CardFor(id, isLarge: false) is not { } card)
            return ChromeManager.Instance.Cards.CreateSmallCardFor(reward.Type, reward.Id, reward.Amount, track: false, tappable: true).Object;
        LootUtils.SetupDetails(card, reward);
        return card.Object;
    }
}
