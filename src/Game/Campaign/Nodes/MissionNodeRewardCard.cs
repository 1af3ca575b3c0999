using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one of the mission's featured rewards on a card.</summary>
public sealed class MissionNodeRewardCard : MissionNodeCard
{
    [Set] public Mission.FeaturedRewardCategory Category { get; set; }

    /// <summary>Counted from 1. Without such a reward, the card stays unchanged.</summary>
    [Set] public int Index { get; set; }

    public override void Setup(Mission mission, AssetLoader? loader, Component source)
    {
        if (mission.Featured(Category).ElementAtOrDefault(Index - 1) is not { Id: not null } reward) return;
        var card = CardFor(reward.Type, reward.Id, reward.Amount);
        LootUtils.SetupDetails(card, Profile.Reward.FromConfig(reward.Type, reward.Id, reward.Amount));
        Show(card);
    }

    private static ItemCard CardFor(LootItemType type, string id, int amount)
    {
        var cards = ChromeManager.Instance.Cards;
        return type switch
        {
            LootItemType.Catalyst => cards.CardForCatalyst(Data.Catalysts[id], amount),
            LootItemType.Hero => cards.CardForHero(Profile.Hero.TempHero(Data, id, xp: 0, amount - 1, awakeningLevel: 0, skin: null)),
            LootItemType.Relic => cards.CardForRelic(Profile.Relic.TempRelic(Data, id, xp: 0, amount - 1)),
            LootItemType.Currency => cards.CardForCurrency(Data.Currencies[id], amount),
            _ => cards.CreateSmallCardFor(type, id, amount),
        };
    }
}
