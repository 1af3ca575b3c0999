using QV.Config;
using QV.Profile;

namespace QV;

// Symbols about the offer of an item, for texts and visibility.
public sealed partial class TemplateStoreItemView
{
    private static readonly (string Name, TemplateSymbolType Type, Func<StoreInventoryItem, AbstractStringProvider> Value)[] OfferImplicits =
    [
        ("currency.cost", TemplateSymbolType.String, static item => item.Offer switch
        {
            CardOffer { IsIAP: false } card => Util.Format("{0:N0}", card.CurrencyCost),
            GachaOffer { IsIAP: false } pack => $"{pack.CurrencyCost}",
            _ => "",
        }),
        ("item.display", TemplateSymbolType.String, static item => $"{item.Display}"),
        ("offer.display", TemplateSymbolType.String, static item => OfferLook.Of(item.Offer).Name),
        ("offer.details", TemplateSymbolType.String, static item => OfferLook.Of(item.Offer).Details),
        ("offer.title", TemplateSymbolType.String, static item => $"{ProductOf(item)?.Title}"),
        ("subscription.player.vip.level", TemplateSymbolType.String, static item => item.Offer is SubscriptionOffer ? Player.GetVipLevelDisplay() : ""),
        ("lootbox.draws", TemplateSymbolType.String, static item => item.Gacha is { } pack && pack.IsLootBox()
            ? Util.Format("{0:N0}", pack.TotalLootBoxDraws) : ""),
        ("gem.amount", TemplateSymbolType.Number, static item => item.Offer is GemOffer gem ? $"{gem.StoreProduct.Amount}" : ""),
        ("gempass.amount", TemplateSymbolType.Number, static item => item.Offer is GemPassOffer pass ? $"{pass.StoreProduct.Amount}" : ""),
        ("gempass.total", TemplateSymbolType.Number, static item => item.Offer is GemPassOffer pass ? $"{pass.StoreProduct.RecurringCount}" : ""),
        ("gempass.claim", TemplateSymbolType.Number,
            static item => CountOf(item, static (owned, total) => total - RecurringProductUtil.GetEstimatedRemainingClaims(owned))),
        ("gempass.next", TemplateSymbolType.Number,
            static item => CountOf(item, static (owned, _) => RecurringProductUtil.GetEstimatedNextRecurringIndex(owned))),
        ("gempass.remaining", TemplateSymbolType.Number,
            static item => CountOf(item, static (owned, _) => RecurringProductUtil.GetEstimatedRemainingClaims(owned))),
        ("gempass.active", TemplateSymbolType.Flag,
            static item => FlagOf(item.Offer is GemPassOffer pass && RecurringProductUtil.IsProductActive(pass.StoreProductId))),
        ("subscription.active", TemplateSymbolType.Flag, static item => FlagOf(item.Offer is SubscriptionOffer && Player.VipInfo is { IsStatusActive: true })),
        ("inboxcampaign.active", TemplateSymbolType.Flag, static item => FlagOf(item.Offer is InboxCampaignOffer offer && offer.PlayerOwnsOffer(Player))),
        ("card.unlimited", TemplateSymbolType.Flag, static item => FlagOf(item.Card is { MaxInventory: 0 })),
        ("card.available", TemplateSymbolType.Flag, static item => FlagOf(item.Card is { MaxInventory: > 0, AvailableInventory: > 0 })),
        ("card.restocks", TemplateSymbolType.Flag, static item => FlagOf(item.Card is { MaxInventory: > 0, AvailableInventory: 0, DoesNotRestock: false })),
        ("item.isActive", TemplateSymbolType.Flag, static item => FlagOf(item.IsActive)),
        ("item.isAvailable", TemplateSymbolType.Flag, static item => FlagOf(item.AvailableInventory > 0)),
        ("store.isActive", TemplateSymbolType.Flag, static item => FlagOf(ConfigManager.Data.Stores[item.StoreId].StoreIsAvailable())),
    ];

    private static Player Player => ProfileManager.Player!;

    private static StoreProduct? ProductOf(StoreInventoryItem item) => item.Offer switch
    {
        GemOffer gem => gem.StoreProduct,
        GemPassOffer pass => pass.StoreProduct,
        _ => null,
    };

    /// <summary>Returns an empty text for players without the pass.</summary>
    private static string CountOf(StoreInventoryItem item, Func<RecurringProduct, int, int> count) =>
        item.Offer is GemPassOffer pass && RecurringProductUtil.GetPurchasedRecurringProduct(pass.StoreProductId) is { } owned
            ? $"{count(owned, pass.StoreProduct.RecurringCount)}" : "";
}
