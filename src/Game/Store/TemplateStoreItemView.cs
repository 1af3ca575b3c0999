using QV.Config;

namespace QV;

/// <summary>The view of an item in a store.</summary>
public sealed partial class TemplateStoreItemView : TemplateAssetView<StoreFrontItem>
{
    private const string Yes = "YES";

    /// <summary>The symbols of the model, with their kinds and values.</summary>
    private static readonly (string Name, TemplateSymbolType Type, Func<StoreInventoryItem, AbstractStringProvider> Value)[] Implicits =
    [
        ("item.currencyId", TemplateSymbolType.AsyncCurrencyIconSmall, static item => item.CurrencyId),
        ("item.cost", TemplateSymbolType.String, static item => Util.Format("{0:N0}", item.CurrencyCost)),
        ("item.stock", TemplateSymbolType.String, static item => new FuncStringProvider(() => GetStockString(item, item.AvailableInventory))),
        ("item.iapPrice", TemplateSymbolType.IAPProduct, static item => item.GetIapProductId()),
        ("item.isIAP", TemplateSymbolType.Flag, static item => item.GetIapProductId()),
        ("item.isVipExclusive.visible", TemplateSymbolType.Flag, static item => FlagOf(item.GetIsVipExclusive())),
        ("store.id", TemplateSymbolType.Store, static item => item.StoreId),
        ("storefront.offer.id", TemplateSymbolType.StoreFront, static item => item.OfferId),
        ("store.offer.id", TemplateSymbolType.Offer, static item => item.OfferId),
        ("store.subscription.offer.id", TemplateSymbolType.SubscriptionOffer, static item => item.OfferId),
        ("store.card.offer.id", TemplateSymbolType.CardOffer, static item => item.OfferId),
        ("store.gacha.offer.id", TemplateSymbolType.GachaOffer, static item => item.OfferId),
        ("store.legacy.iap.offer.id", TemplateSymbolType.LegacyIapGemsOffer, static item => item.OfferId),
        Kind("gacha", OfferType.Gacha), Kind("card", OfferType.Card), Kind("inboxcampaign", OfferType.InboxCampaign),
        Kind("subscription", OfferType.Subscription), Kind("gem", OfferType.Gem), Kind("gempass", OfferType.GemPass),
    ];

    /// <summary>Null before the first set-up.</summary>
    public StoreInventoryItem? Item => Model?.InventoryItem;

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (name, type, _) in Implicits.Concat(OfferImplicits)) addImplicit(type, name);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        foreach (var (name, _, value) in Implicits.Concat(OfferImplicits)) replacements.Add(name, Model is { } model ? value(model.InventoryItem) : "");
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

    private static (string, TemplateSymbolType, Func<StoreInventoryItem, AbstractStringProvider>) Kind(string name, OfferType type) =>
        ($"offer.type.{name}", TemplateSymbolType.Flag, item => FlagOf(item.OfferType == type));

    private static string FlagOf(bool isSet) => isSet ? Yes : "";
}
