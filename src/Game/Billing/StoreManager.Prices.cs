using System.Collections;
using QV.Config;

namespace QV;

public sealed partial class StoreManager
{
    private static readonly LocalizedString STORE_PRODUCT_PURCHASING = LocalizedString.Create("STORE_PRODUCT_PURCHASING", "Purchasing...");
    internal static readonly LocalizedString STORE_PRODUCT_LOADING = LocalizedString.Create("STORE_PRODUCT_LOADING", "Loading...");

    private readonly Dictionary<string, VendorProductPrice> _priceTable = [];

    /// <summary>Products whose purchase isn't paid yet.</summary>
    private readonly HashSet<string> _incompletePurchases = [];

    private bool _isRefreshing;
    private string _language = LocalizationManager.ActiveLanguage;

    /// <summary>Raised when the price text of a product may have changed.</summary>
    public event Action? PricesChanged;

    /// <returns>Null until the platform's store has reported the price.</returns>
    public VendorProductPrice? GetVendorProductPrice(string vendorProductId) => _priceTable.GetValueOrDefault(vendorProductId);

    /// <summary>Whether the product has a price, and isn't being bought.</summary>
    public bool PriceDisplayAvailable(string vendorProductId) => _priceTable.ContainsKey(vendorProductId) && !_incompletePurchases.Contains(vendorProductId);

    /// <summary>Returns the price, or a text that stands for it.</summary>
    public string PriceDisplayForVendorProductId(string vendorProductId) =>
        !_priceTable.TryGetValue(vendorProductId, out var price) ? $"{STORE_PRODUCT_LOADING}"
        : _incompletePurchases.Contains(vendorProductId) ? $"{STORE_PRODUCT_PURCHASING}" : price.PriceDisplay;

    /// <summary>Returns the id in the platform's store of what a store product is sold as. Both must exist.</summary>
    public string LegacyStoreToPlatformVendorProductId(string storeProductId) =>
        Data.IapProducts[Data.StoreProducts[storeProductId].IapProductId!].VendorProductId;

    /// <summary>Whether a purchase of the store product isn't paid yet.</summary>
    public bool IsProductPurchaseIncomplete(string storeProductId) => _incompletePurchases.Contains(LegacyStoreToPlatformVendorProductId(storeProductId));

    /// <summary>Asks for prices that are not known yet, since a new configuration can add products, and another language writes them differently.</summary>
    public void RefreshProductDetailsIfNeeded()
    {
        if (_language != LocalizationManager.ActiveLanguage) _priceTable.Clear();
        _language = LocalizationManager.ActiveLanguage;
        if (IsStartupCompleted && !_isRefreshing && GetNewVendorProductIds().Count > 0) StartRoutine(RefreshProductDetails());
    }

    private List<string> GetNewVendorProductIds() =>
        [.. Data.IapProducts.Values.Select(static product => product.VendorProductId).Where(id => !_priceTable.ContainsKey(id)).Distinct()];

    private IEnumerator RefreshProductDetails()
    {
        while (_isRefreshing || _purchase is not null) yield return null;
        if (GetNewVendorProductIds() is not { Count: > 0 } missing) yield break;
        _isRefreshing = true;
        Store.RefreshProductDetails(missing);
        while (_isRefreshing) yield return null;
    }

    private void OnProductDetailsRefreshed(IReadOnlyDictionary<string, VendorProductPrice> prices)
    {
        foreach (var (product, price) in prices) _priceTable[product] = price;
        _isRefreshing = false;
        PricesChanged?.Invoke();
        SubmitPendingAnalytics();
    }
}
