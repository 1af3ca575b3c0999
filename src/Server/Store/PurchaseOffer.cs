using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Sells an offer for a currency of the game: a single reward, packs of random rewards, or an inbox campaign.</summary>
public sealed class PurchaseOffer : Handler<PurchaseOfferRequest, PurchaseOfferResponse>
{
    /// <summary>The stars of heroes that a guild talks about.</summary>
    private const int RareHero = 4;

    public override PurchaseOfferResponse Handle(PurchaseOfferRequest request, Player player)
    {
        var offer = OfferAvailability.Require(player, request.OfferType, request.OfferId);
        player.Charge(offer.CurrencyId, Math.Max(0, offer.CurrencyCost));
        player.CountPurchase(offer);
        player.Count(QuestType.StoreOfferPurchased, request.OfferId);
        if (offer is GachaOffer) player.Count(QuestType.GachaOpen, request.OfferId);
        var pack = new PurchasePack(request.OfferType) { Rewards = Deliver(offer, player) };
        if (offer is GachaOffer { IsFirstPack: true }) player.WelcomeCompanion(pack.Rewards.Find(static reward => reward.ItemType == LootItemType.Hero)?.ItemId ?? "");
        if (pack.Rewards.Exists(reward => reward.ItemType == LootItemType.Hero && player.Heroes.GetValueOrDefault(reward.ItemId)?.ConfigHero?.RarityId >= RareHero)) player.TellGuild(BotLines.RareHero);
        if (offer is GachaOffer { GachaPackIds: [var first, ..] }) pack.GachaPackId = first;
        return new(pack);
    }

    private static List<PurchaseReward> Deliver(IOffer offer, Player player) => offer switch
    {
        CardOffer card => Grant(player, Reward.FromConfig(card.ProductType, card.ProductId, card.ProductAmount)),
        InboxCampaignOffer campaign => Grant(player, new(campaign.InboxCampaignId, LootItemType.InboxCampaign, 1)),
        GachaOffer gacha when gacha.IsLootBox() =>
            [.. LootBoxes.Draw(player, gacha.LootBoxId!, gacha.TotalLootBoxDraws).SelectMany(stock => Grant(player, stock.Reward, group: stock.GroupId))],
        GachaOffer gacha =>
            [.. gacha.GachaPackIds.Zip(gacha.GachaPackSpins).SelectMany(pack => player.Draw(pack.First, pack.Second)).SelectMany(entry => Grant(player, entry.Reward, entry.Highlight))],
        _ => [],
    };

    /// <summary>Returns what the reveal shows. It finds new heroes by their id in the profile.</summary>
    private static List<PurchaseReward> Grant(Player player, Reward reward, bool highlight = false, string? group = null)
    {
        if (player.Grant(reward) is not { } granted) return [];
        var shown = granted.AsPurchaseReward();
        if (granted.Type == LootItemType.Hero) shown.ItemId = granted.ProfileId!;
        if (highlight) shown.HighlightReward = true;
        if (group is not null) shown.LootBoxGroupId = group;
        return [shown];
    }
}
