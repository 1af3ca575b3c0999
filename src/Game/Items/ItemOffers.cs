using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The offers of stores that sell an item, as rows on its page.</summary>
internal static class ItemOffers
{
    /// <summary>Returns those that the player can buy now, with the present step of each.</summary>
    public static IEnumerable<StoreInventoryItem> Available(IEnumerable<StoreInventoryItem> items) =>
        items.Select(static item => item.GetCurrentStep(ProfileManager.Player!)).OfType<StoreInventoryItem>().Where(static item => item.AvailableInventory > 0);

    public static IEnumerable<SceneObject> Rows(SectionTable table, IEnumerable<StoreInventoryItem> items) => Available(items).Select(item =>
    {
        var row = table.MakeRow("items/offer");
        row.Need<StoreOfferView>().Setup(item);
        return row;
    });

    /// <summary>Calls back when a store restocks, or when an event shows or hides one of the items.</summary>
    public static IEnumerator WatchStores(List<StoreInventoryItem> items, Action changed)
    {
        while (SecondsToChange(items) is var seconds && seconds < Store.Never)
        {
            yield return Wait.Seconds(seconds);
            yield return null;
            changed();
        }
    }

    private static double SecondsToChange(List<StoreInventoryItem> items) =>
        StoreUtil.SplitItemsInStores(items).Select(static entry => StoreUtil.GetSecondsToNextRefreshStoreItems(entry.Key, entry.Value)).DefaultIfEmpty(Store.Never).Min();
}
