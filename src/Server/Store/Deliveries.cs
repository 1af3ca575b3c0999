using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>Delivers offers that are paid for, whether with a currency of the game or with money.</summary>
internal static class Deliveries
{
    /// <summary>The stars of heroes that a guild talks about.</summary>
    private const int RareHero = 4;

    /// <summary>Grants what the offer sells, counts the purchase, and tells the quests.</summary>
    public static List<Delivery> Deliver(IOffer offer, Player player)
    {
        player.CountPurchase(offer);
        player.Count(QuestType.StoreOfferPurchased, offer.Id);
        if (offer is GachaOffer) player.Count(QuestType.GachaOpen, offer.Id);
        List<Delivery> delivered = offer switch
        {
            CardOffer card => Grant(player, Reward.FromConfig(card.ProductType, card.ProductId, card.ProductAmount)),
            InboxCampaignOffer campaign => BeginCampaign(player, campaign.InboxCampaignId),
            GachaOffer gacha when gacha.IsLootBox() =>
                [.. LootBoxes.Draw(player, gacha.LootBoxId!, gacha.TotalLootBoxDraws).SelectMany(stock => Grant(player, stock.Reward, group: stock.GroupId))],
            GachaOffer gacha =>
                [.. gacha.GachaPackIds.Zip(gacha.GachaPackSpins).SelectMany(pack => player.Draw(pack.First, pack.Second))
                    .SelectMany(entry => Grant(player, entry.Reward, entry.Highlight))],
            GemOffer gem => Deliver(gem.StoreProduct, player),
            GemPassOffer pass => Deliver(pass.StoreProduct, player),
            LegacyStoreProductOffer legacy => Deliver(legacy.StoreProduct, player),
            SubscriptionOffer => [.. player.Game.Rules.SubscriptionRewards.GetValueOrDefault(offer.Id, []).SelectMany(reward => Grant(player, reward))],
            _ => [],
        };
        if (offer is GachaOffer { IsFirstPack: true }) player.WelcomeCompanion(delivered.Find(static item =>
            item.Reward.Type == LootItemType.Hero)?.Reward.ProfileId ?? "");
        if (delivered.Exists(item => item.Reward.Type == LootItemType.Hero
            && player.Game.Config.Heroes[item.Reward.Id].RarityId >= RareHero)) player.TellGuild(BotLines.RareHero);
        return delivered;
    }

    /// <summary>Grants a product at once, or begins its payments if it pays over several days.</summary>
    public static List<Delivery> Deliver(StoreProduct product, Player player)
    {
        List<Delivery> delivered = [];
        if (product.Recurring) player.BeginPayments(product);
        else delivered.AddRange(Grant(player, Reward.FromConfig(product.ItemType, product.ItemId, product.Amount)));
        foreach (var bonus in player.Game.Rules.PurchaseBonuses.GetValueOrDefault(product.StoreProductId, [])) delivered.AddRange(Grant(player, bonus));
        return delivered;
    }

    private static List<Delivery> BeginCampaign(Player player, string id) =>
    [
        .. player.EndCampaign(id).Select(static rest => new Delivery(rest, Highlight: false, Group: null)),
        .. Grant(player, new(id, LootItemType.InboxCampaign, 1)),
    ];

    private static List<Delivery> Grant(Player player, Reward reward, bool highlight = false, string? group = null) =>
        player.Grant(reward) is { } granted ? [new(granted, highlight, group)] : [];
}
