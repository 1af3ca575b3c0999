using QV.Config;

namespace QV;

/// <summary>The offers of stores that sell an item.</summary>
internal static class ItemOffers
{
    /// <summary>Returns those that the player can buy now, with the present step of each.</summary>
    public static IEnumerable<StoreInventoryItem> Available(IEnumerable<StoreInventoryItem> items) =>
        items.Select(static item => item.GetCurrentStep(ProfileManager.Player!)).OfType<StoreInventoryItem>().Where(static item => item.AvailableInventory > 0);
}
