using QV.Config;

namespace QV;

/// <summary>The view of an item in a store.</summary>
public sealed partial class TemplateStoreItemView : TemplateAssetView<StoreFrontItem>
{
    private static readonly ViewSymbols<StoreInventoryItem> Implicits = new()
    {
        { TemplateSymbolType.AsyncCurrencyIconSmall, "item.currencyId", static item => item.CurrencyId },
        { "item.cost", static item => Util.Format("{0:N0}", item.CurrencyCost) },
        { TemplateSymbolType.String, "item.stock", static item => new FuncStringProvider(() => GetStockString(item, item.AvailableInventory)) },
        { TemplateSymbolType.IAPProduct, "item.iapPrice", static item => item.GetIapProductId() },
        { TemplateSymbolType.Flag, "item.isIAP", static item => item.GetIapProductId() },
        { "item.isVipExclusive.visible", static item => item.GetIsVipExclusive() },
        { TemplateSymbolType.Store, "store.id", static item => item.StoreId },
        { TemplateSymbolType.StoreFront, "storefront.offer.id", static item => item.OfferId },
        { TemplateSymbolType.Offer, "store.offer.id", static item => item.OfferId },
        { TemplateSymbolType.SubscriptionOffer, "store.subscription.offer.id", static item => item.OfferId },
        { TemplateSymbolType.CardOffer, "store.card.offer.id", static item => item.OfferId },
        { TemplateSymbolType.GachaOffer, "store.gacha.offer.id", static item => item.OfferId },
        { TemplateSymbolType.LegacyIapGemsOffer, "store.legacy.iap.offer.id", static item => item.OfferId },
        { "offer.type.gacha", static item => item.OfferType == OfferType.Gacha },
        { "offer.type.card", static item => item.OfferType == OfferType.Card },
        { "offer.type.inboxcampaign", static item => item.OfferType == OfferType.InboxCampaign },
        { "offer.type.subscription", static item => item.OfferType == OfferType.Subscription },
        { "offer.type.gem", static item => item.OfferType == OfferType.Gem },
        { "offer.type.gempass", static item => item.OfferType == OfferType.GemPass },
    };

    /// <summary>Null before the first set-up.</summary>
    public StoreInventoryItem? Item => Model?.InventoryItem;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        Implicits.Promise(addImplicit);
        OfferImplicits.Promise(addImplicit);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        foreach (var symbols in new[] { Implicits, OfferImplicits })
            if (Item is { } item) symbols.Deliver(replacements, item);
            else symbols.DeliverEmpty(replacements);
    }

    /// <summary>Returns what is left, or the name for packs and campaigns.</summary>
    public static string GetStockString(StoreInventoryItem item, int stockCount) => (stockCount, item.Offer) switch
    {
        (0, _) => $"{LocalizedStoreStrings.STORE_INVENTORY_SOLD_OUT}",
        (_, GachaOffer gacha) => $"{gacha.Name}",
        (_, InboxCampaignOffer campaign) => $"{campaign.Display}",
        (int.MaxValue, _) => $"{LocalizedStoreStrings.STORE_INVENTORY_UNLIMITED}",
        _ => LocalizedStoreStrings.STORE_INVENTORY_REMAIN_FORMAT.Format(stockCount),
    };
}
