using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The offers of stores that sell an item, as rows on its page.</summary>
internal static class ItemOffers
{
    /// <summary>Requests the rows of offers that have their own.</summary>
    public static void PrefetchAssets(AssetLoader loader, IEnumerable<StoreInventoryItem> items)
    {
        foreach (var item in items)
        {
            if (!ConfigManager.Data.Assets.TryGetValue(item.AssetId ?? "", out var asset)) continue;
            loader.AddSync<ObjectTemplate>(asset);
            TemplateUtilities.PrefetchAssets(loader, item.TemplatePrefetch);
        }
    }

    /// <summary>Returns those that the player can buy now, with the present step of each.</summary>
    public static IEnumerable<StoreInventoryItem> Available(IEnumerable<StoreInventoryItem> items) =>
        CurrentSteps(items).Where(static item => item.AvailableInventory > 0);

    /// <summary>Returns those that their stores show now, including sold-out ones.</summary>
    public static IEnumerable<StoreInventoryItem> CurrentSteps(IEnumerable<StoreInventoryItem> items) =>
        items.Where(static item => ConfigManager.Data.Stores.GetValueOrDefault(item.StoreId)?.StoreIsAvailable() == true)
            .Select(static item => item.GetCurrentStep(ProfileManager.Player)).OfType<StoreInventoryItem>();

    /// <param name="loader">Has loaded the assets of <see cref="PrefetchAssets"/>.</param>
    /// <param name="storeId">The store in which rows with a template of their own find their offer. By default, that of the item.</param>
    public static IEnumerable<SceneObject> Rows(SectionTable table, AssetLoader loader, IEnumerable<StoreInventoryItem> items, string? storeId = null) =>
        items.Select(item =>
            Setup(string.IsNullOrEmpty(item.AssetId) ? table.MakeRow("items/offer") : loader.NeedAsset<ObjectTemplate>(item.AssetId).Make(table.Store), item,
                loader, storeId));

    /// <summary>Adds narrow rows, which are the same for all offers.</summary>
    public static void AddSmallRows(SceneObject container, IEnumerable<StoreInventoryItem> items)
    {
        foreach (var item in items) Setup(container.Make("items/offerSmall"), item, null, null);
    }

    /// <summary>Calls back when a store restocks, or when an event shows or hides one of the items.</summary>
    public static IEnumerator WatchStores(List<StoreInventoryItem> items, Action changed)
    {
        while (SecondsToChange(items) is var seconds && seconds < Store.Never)
        {
            // Game time stands still while the machine sleeps.
            var change = StoreUtil.TimeIn(seconds);
            while (ServerTimeManager.Instance.GetUTC() <= change) yield return null;
            changed();
        }
    }

    private static SceneObject Setup(SceneObject row, StoreInventoryItem item, AssetLoader? loader, string? storeId)
    {
        if (row.Get<TemplateStoreOfferView>() is { } offer) (offer.StoreId, offer.OfferId) = (storeId ?? item.StoreId, item.OfferId);
        if (row.Get<TemplateStoreItemView>() is { } view) view.Setup(new(item, null), loader, item.TemplateIds ?? []);
        else row.Need<TemplateAssetView>().Setup(loader, item.TemplateIds ?? []);
        return row;
    }

    /// <summary>The store that the configuration names for pages of relics.</summary>
    public static string WhereToFindStore => ConfigManager.Data.WhereToFindSettings.WhereToFindStore ?? "";

    private static double SecondsToChange(List<StoreInventoryItem> items)
    {
        var stores = StoreUtil.SplitItemsInStores(items).ToDictionary();
        if (items.Count > 0 && ConfigManager.Data.Stores.GetValueOrDefault(WhereToFindStore) is { } store) stores.TryAdd(store, []);
        return stores.Select(static entry => StoreUtil.GetSecondsToNextRefreshStoreItems(entry.Key, entry.Value)).DefaultIfEmpty(Store.Never).Min();
    }
}
