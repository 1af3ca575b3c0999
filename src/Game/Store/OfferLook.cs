using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What the tile of an offer shows, for all kinds of offers.</summary>
/// <param name="RewardKey">The reward as <see cref="GenericCardId"/> parses it. Empty for several or random rewards.</param>
/// <param name="Picture">Replaces the picture of the reward.</param>
public sealed record OfferLook(string Name, string Details, string RewardKey, Asset? Picture)
{
    /// <summary>The picture of all subscriptions.</summary>
    private const string Seat = "pictures/icons/vip";

    private static Data Data => ConfigManager.Data;

    public static OfferLook Of(IOffer? offer) => offer switch
    {
        CardOffer card => new($"{card.Name}", $"{card.Description}", CardUtil.KeyForLoot(card.ProductType, card.ProductId, card.ProductAmount), null),
        GachaOffer gacha =>
            new($"{gacha.Name}", $"{gacha.Description}", "", gacha.PackAsset()
            ?? Data.Assets.GetValueOrDefault(gacha.GachaPacks.FirstOrDefault()?.AssetId ?? "")),
        InboxCampaignOffer campaign =>
            new($"{campaign.Display}", $"{campaign.Details}", CardUtil.KeyForLoot(LootItemType.InboxCampaign, campaign.InboxCampaignId, 1),
            Data.Assets.GetValueOrDefault(campaign.PackImageAssetId ?? "")),
        SubscriptionOffer subscription => new($"{subscription.Display}", $"{subscription.Details}", "", Data.Assets.GetValueOrDefault(Seat)),
        GemOffer gem => Of(gem.StoreProduct, gem.PackImageAssetId),
        GemPassOffer pass => Of(pass.StoreProduct, pass.PackImageAssetId),
        LegacyStoreProductOffer legacy => Of(legacy.StoreProduct, null),
        _ => new("", "", "", null),
    };

    /// <summary>Returns the look of what a product of the platform's store sells.</summary>
    public static OfferLook OfProduct(IAPProduct product) =>
        product.Offer is { OfferType: not PurchasableOfferType.LegacyStoreProduct } offer ? Of(Data.FindOffer((OfferType)(int)offer.OfferType, offer.OfferId))
        : product.FindStoreProduct(Data) is { } sold ? Of(sold, null) : Of((IOffer?)null);

    /// <summary>Returns what players call an offer. A place in a store can have a name of its own.</summary>
    /// <param name="item">The place in a store, if it has one.</param>
    public static string NameOf(IOffer? offer, StoreInventoryItem? item) => $"{item?.Display}" is { Length: > 0 } own ? own : Of(offer).Name;

    /// <summary>Shows the picture of the offer, or the portrait of the hero or skin that it sells.</summary>
    public void ShowPicture(AsyncImage? image, AsyncImage? portrait)
    {
        var (shown, hero) = Picture is { } offerPicture ? (offerPicture, null) : GenericCardSmall.PictureOf(GenericCardId.Parse(RewardKey));
        if (image.IsAlive())
        {
            image.Object.Active = hero is null;
            image.Setup(shown);
        }
        if (portrait.IsAlive())
        {
            portrait.Object.Active = hero is not null;
            portrait.Setup(hero?.BundleId, hero?.GetPortraitAssetPath(), AssetType.HeroPortrait);
        }
    }

    private static OfferLook Of(StoreProduct product, string? picture) =>
        new($"{product.Display}", $"{product.Details}", CardUtil.KeyForLoot(product.ItemType, product.ItemId, product.Amount),
            Data.Assets.GetValueOrDefault(picture ?? ""));
}
