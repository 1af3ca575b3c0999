using QV.Config;
using QV.Profile;

namespace QV;

// Symbols about the offer of an item, for texts and visibility.
public sealed partial class TemplateStoreItemView
{
    private static readonly ViewSymbols<StoreInventoryItem> OfferImplicits = new()
    {
        { "currency.cost", static item => item.Offer switch
        {
            CardOffer { IsIAP: false } card => Util.Format("{0:N0}", card.CurrencyCost),
            GachaOffer { IsIAP: false } pack => $"{pack.CurrencyCost}",
            _ => "",
        } },
        { "item.display", static item => $"{item.Display}" },
        { "offer.display", static item => OfferLook.Of(item.Offer).Name },
        { "offer.details", static item => OfferLook.Of(item.Offer).Details },
        { "offer.title", static item => $"{ProductOf(item)?.Title}" },
        { "subscription.player.vip.level", static item => item.Offer is SubscriptionOffer ? Player.GetVipLevelDisplay() : "" },
        { "lootbox.draws", static item => item.Gacha is { } pack && pack.IsLootBox()
            ? Util.Format("{0:N0}", pack.TotalLootBoxDraws) : "" },
        { TemplateSymbolType.Number, "gem.amount", static item => item.Offer is GemOffer gem ? $"{gem.StoreProduct.Amount}" : "" },
        { TemplateSymbolType.Number, "gempass.amount", static item => item.Offer is GemPassOffer pass ? $"{pass.StoreProduct.Amount}" : "" },
        { TemplateSymbolType.Number, "gempass.total", static item => item.Offer is GemPassOffer pass ? $"{pass.StoreProduct.RecurringCount}" : "" },
        { TemplateSymbolType.Number, "gempass.claim",
            static item => CountOf(item, static (owned, total) => total - RecurringProductUtil.GetEstimatedRemainingClaims(owned)) },
        { TemplateSymbolType.Number, "gempass.next",
            static item => CountOf(item, static (owned, _) => RecurringProductUtil.GetEstimatedNextRecurringIndex(owned)) },
        { TemplateSymbolType.Number, "gempass.remaining",
            static item => CountOf(item, static (owned, _) => RecurringProductUtil.GetEstimatedRemainingClaims(owned)) },
        { "gempass.active",
            static item => item.Offer is GemPassOffer pass && RecurringProductUtil.IsProductActive(pass.StoreProductId) },
        { "subscription.active", static item => item.Offer is SubscriptionOffer && Player.VipInfo is { IsStatusActive: true } },
        { "inboxcampaign.active", static item => item.Offer is InboxCampaignOffer offer && offer.PlayerOwnsOffer(Player) },
        { "card.unlimited", static item => item.Card is { MaxInventory: 0 } },
        { "card.available", static item => item.Card is { MaxInventory: > 0, AvailableInventory: > 0 } },
        { "card.restocks", static item => item.Card is { MaxInventory: > 0, AvailableInventory: 0, DoesNotRestock: false } },
        { "item.isActive", static item => item.IsActive },
        { "item.isAvailable", static item => item.AvailableInventory > 0 },
        { "store.isActive", static item => ConfigManager.Data.Stores[item.StoreId].StoreIsAvailable() },
    };

    private static Player Player => ProfileManager.Player;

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
