using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The state of products that pay in instalments, such as passes.</summary>
public static class RecurringProductUtil
{
    private static Data Data => ConfigManager.Data;
    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    /// <summary>Whether the product is still sold.</summary>
    public static bool IsProductAvailable(string storeProductId) => Data.StoreProducts.GetValueOrDefault(storeProductId) is { Disabled: false };

    /// <summary>Whether instalments are still to come.</summary>
    public static bool IsProductActive(string storeProductId) =>
        Data.StoreProducts.GetValueOrDefault(storeProductId)?.IsActiveFor(ProfileManager.Player, Now) == true;

    /// <summary>Whether an instalment is due.</summary>
    public static bool IsProductClaimable(string storeProductId) =>
        IsProductActive(storeProductId) && GetPurchasedRecurringProduct(storeProductId)!.NextClaimTime.ToDateTime() < Now;

    /// <summary>Whether the player has bought the product at some time.</summary>
    public static bool IsProductInProfile(string storeProductId, Player? playerOverride = null) =>
        GetPurchasedRecurringProduct(storeProductId, playerOverride) is not null;

    public static RecurringProduct? GetPurchasedRecurringProduct(string storeProductId, Player? playerOverride = null) =>
        (playerOverride ?? ProfileManager.Player).RecurringProducts?.GetValueOrDefault(storeProductId);

    /// <summary>Returns the recurring products that are sold for money.</summary>
    public static List<StoreProduct> GetRecurringStoreProducts() =>
        [.. Data.StoreProducts.Values.Where(static product => product is { Recurring: true, BillingType: StoreProductBillingType.Vendor })];

    /// <summary>Returns the player's recurring products that were sold for money, in the order of display.</summary>
    public static List<RecurringProduct> GetPurchasedRecurringProducts() =>
        [.. GetRecurringStoreProducts().OrderBy(static product => product.DisplayOrder)
            .Select(static product => GetPurchasedRecurringProduct(product.StoreProductId)).OfType<RecurringProduct>()];

    public static int CountClaimableRecurringProducts() => GetPurchasedRecurringProducts().Count(static product => IsProductClaimable(product.StoreProductId));

    /// <summary>Returns how many instalments are left. Missed ones don't count, although the server forgets them only with the next claim.</summary>
    public static int GetEstimatedRemainingClaims(RecurringProduct recurringProduct)
    {
        var end = recurringProduct.EndTime.ToDateTime();
        // A new release may lack the product.
        if (end <= Now || Data.StoreProducts.GetValueOrDefault(recurringProduct.StoreProductId) is not { } product) return 0;
        if (recurringProduct.NextClaimTime.ToDateTime() > Now) return recurringProduct.RemainingClaims;
        return Math.Min((product.RecurringSeconds == 0 ? 0 : (int)((long)(end - Now).TotalSeconds / product.RecurringSeconds)) + 1, product.RecurringCount);
    }

    /// <summary>Returns the number of the next instalment, counted from 1.</summary>
    public static int GetEstimatedNextRecurringIndex(RecurringProduct recurringProduct) =>
        Data.StoreProducts[recurringProduct.StoreProductId].RecurringCount - GetEstimatedRemainingClaims(recurringProduct) + 1;
}
