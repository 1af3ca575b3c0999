using QV.Config;

namespace QV;

/// <summary>What the tile of an offer shows, for all kinds of offers.</summary>
/// <param name="RewardKey">The reward as <see cref="GenericCardId"/> parses it. Empty for several or random rewards.</param>
/// <param name="Picture">Replaces the picture of the reward.</param>
public sealed record OfferLook(string Name, string Details, string RewardKey, Asset? Picture)
{
    private static Data Data => ConfigManager.Data;

    public static OfferLook Of(IOffer? offer) => offer switch
    {
        CardOffer card => new($"{card.Name}", $"{card.Description}", CardUtil.KeyForLoot(card.ProductType, card.ProductId, card.ProductAmount), null),
        GachaOffer gacha => new($"{gacha.Name}", $"{gacha.Description}", "", gacha.PackAsset() ?? Data.Assets.GetValueOrDefault(gacha.GachaPacks.FirstOrDefault()?.AssetId ?? "")),
        InboxCampaignOffer campaign => new($"{campaign.Display}", $"{campaign.Details}", CardUtil.KeyForLoot(LootItemType.InboxCampaign, campaign.InboxCampaignId, 1),
            Data.Assets.GetValueOrDefault(campaign.PackImageAssetId ?? "")),
        SubscriptionOffer subscription => new($"{subscription.Display}", $"{subscription.Details}", "", null),
        GemOffer gem => Of(gem.StoreProduct, gem.PackImageAssetId),
        GemPassOffer pass => Of(pass.StoreProduct, pass.PackImageAssetId),
        LegacyStoreProductOffer legacy => Of(legacy.StoreProduct, null),
        _ => new("", "", "", null),
    };

    private static OfferLook Of(StoreProduct product, string? picture) =>
        new($"{product.Display}", $"{product.Details}", CardUtil.KeyForLoot(product.ItemType, product.ItemId, product.Amount), Data.Assets.GetValueOrDefault(picture ?? ""));
}
