using QV.Config;

namespace QV;

/// <summary>When a store changes by itself, and which of its items can be bought.</summary>
public static class StoreUtil
{
    private static Data Data => ConfigManager.Data;

    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    /// <summary>Whether one of the store's events is running.</summary>
    public static bool IsEndTimerActive(Store store) => store.GetEndTime() is var end && end != DateTime.UnixEpoch && end != DateTime.MaxValue;

    /// <summary>Whether the shelf changes before the store closes: it restocks, or an event shows or hides an item.</summary>
    public static bool IsRestockTimerActive(Store store) =>
        store.GetSecondsToRestockRefresh() < store.GetSecondsToEndRefresh() || NextBoundary(store) != DateTime.MaxValue;

    /// <returns><see cref="Store.Never"/> if the store doesn't change by itself.</returns>
    public static double GetSecondsToNextRefresh(Store store) =>
        Math.Min(Math.Min(store.GetSecondsToEndRefresh(), store.GetSecondsToRestockRefresh()), SecondsAfter(NextBoundary(store)));

    /// <summary>Returns when an event next adds an item.</summary>
    public static double GetSecondsToNewOffers(Store store) => SecondsAfter(store.FindNextNewOffers());

    /// <summary>Returns when an event next shows or hides one of the items. The maximum date means never.</summary>
    public static DateTime FindNextItemEventBoundaryFromList(IEnumerable<StoreInventoryItem> items)
    {
        var now = Now;
        return items.Where(static item => item.Gate2 is not null && !Gate2Helpers.ShouldHide(item.Gate2))
            .Select(static item => UnlockUtils.FindForwardEvent(item.Gate2!, unionPhases: true))
            .Where(boundary => boundary > now).DefaultIfEmpty(DateTime.MaxValue).Min();
    }

    public static double GetSecondsToNextItemEventBoundary(IEnumerable<StoreInventoryItem> items) => SecondsAfter(FindNextItemEventBoundaryFromList(items));

    /// <summary>Like <see cref="GetSecondsToNextRefresh"/>, for a screen that shows only some items of a store.</summary>
    public static double GetSecondsToNextRefreshStoreItems(Store store, IEnumerable<StoreInventoryItem> items) =>
        Math.Min(Math.Min(store.GetSecondsToEndRefresh(), store.GetSecondsToRestockRefresh()),
            GetSecondsToNextItemEventBoundary(items.Where(item => item.StoreId == store.StoreId)));

    /// <summary>
    /// Returns when the tile of an item next changes by itself: its event enters another phase, or the player can claim something. The maximum
    /// date means never.
    /// </summary>
    public static DateTime FindNextChange(StoreInventoryItem item)
    {
        var now = Now;
        var change = item.Offer switch
        {
            GachaOffer { Gate2: { } gate } => Data.FindForwardEvent(gate, unionPhases: false),
            InboxCampaignOffer campaign => Data.InboxCampaigns[campaign.InboxCampaignId].GetNextClaimTime(ProfileManager.Player),
            GemPassOffer pass => RecurringProductUtil.GetPurchasedRecurringProduct(pass.StoreProductId)?.NextClaimTime.ToDateTime() ?? DateTime.MaxValue,
            _ => DateTime.MaxValue,
        };
        return new[] { change, item.FindEventPhase()?.EndTime ?? DateTime.MaxValue }.Where(due => due > now).DefaultIfEmpty(DateTime.MaxValue).Min();
    }

    /// <summary>Returns the items of a kind that have stock, or a later step that has.</summary>
    public static List<StoreInventoryItem> GetAvailableItems(IEnumerable<StoreInventoryItem> items, OfferType type) =>
        [.. items.Where(item => item.OfferType == type && (item.AvailableInventory > 0 || item.FindFirstAvailableStepUp() is not null))];

    /// <summary>Returns the items of a kind whose condition is met, regardless of their stock.</summary>
    public static List<StoreInventoryItem> GetActiveItems(IEnumerable<StoreInventoryItem> items, OfferType type) =>
        [.. items.Where(item => item.OfferType == type && item.IsActiveIgnoreStockInventory)];

    /// <summary>Leaves out items whose store a new release lacks.</summary>
    public static Dictionary<Store, List<StoreInventoryItem>> SplitItemsInStores(IEnumerable<StoreInventoryItem> items) =>
        items.Where(static item => Data.Stores.ContainsKey(item.StoreId)).GroupBy(static item => Data.Stores[item.StoreId])
            .ToDictionary(static group => group.Key, static group => group.ToList());

    /// <summary>Returns the items with stock, by store. Later steps don't count.</summary>
    public static Dictionary<Store, List<StoreInventoryItem>> GetAvailableItemsByStores(IEnumerable<StoreInventoryItem> items, OfferType type) =>
        SplitItemsInStores(items.Where(item => item.OfferType == type && item.AvailableInventory > 0));

    /// <summary>Returns the items whose event, and that of their store, is running or permanent.</summary>
    public static Dictionary<Store, List<StoreInventoryItem>> GetActiveItemsInStores(IEnumerable<StoreInventoryItem> items, OfferType type) =>
        SplitItemsInStores(items.Where(item => item.OfferType == type && IsOn(item.Gate2) && IsOn(Data.Stores[item.StoreId].Gate2)));

    /// <summary>Converts seconds from now to a time. <see cref="Store.Never"/> is the maximum date.</summary>
    public static DateTime TimeIn(double seconds) => seconds < (DateTime.MaxValue - Now).TotalSeconds ? Now.AddSeconds(seconds) : DateTime.MaxValue;

    private static bool IsOn(Gate2? gate) => gate is null || UnlockUtils.GetEventInfo(gate, unionPhases: false) is not null;

    /// <summary>Ignores changes after the store's end.</summary>
    private static DateTime NextBoundary(Store store)
    {
        var boundary = store.FindNextItemEventBoundary();
        return store.GetSecondsToEndRefresh() < Store.Never && boundary > store.GetEndTime() ? DateTime.MaxValue : boundary;
    }

    /// <summary>Rounds up to the next whole second, so that the event has changed by then.</summary>
    private static double SecondsAfter(DateTime boundary)
    {
        if (boundary == DateTime.MaxValue) return Store.Never;
        var span = boundary - Now;
        var seconds = span.TotalSeconds + (span.Milliseconds >= 1 ? (1001 - span.Milliseconds) / 1000.0 : 0);
        return seconds > 0 ? seconds : Store.Never;
    }
}
