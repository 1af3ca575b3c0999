namespace QV;

/// <summary>The store of platforms on which nothing is sold for money.</summary>
public sealed class UnsupportedStore : IStore
{
    public bool Setup()
    {
        IAPStoreEvents.Instance.Receive("onBillingNotSupported");
        IAPStoreEvents.Instance.Receive("onStoreInitialized");
        return true;
    }

    public void PurchaseItem(string vendorProductId) => IAPStoreEvents.Instance.Report("onProductPurchaseServiceUnavailable", vendorProductId);
    public bool ConsumeItem(VendorPurchase purchase) => true;
    public string GetTransactionId(VendorPurchase purchase) => purchase.OrderId;
    public void RefreshProductDetails(IReadOnlyList<string> vendorProductIds) => IAPStoreEvents.Instance.Receive("onProductDetailsRefreshed", "[]");
    public void FetchUnfinishedTransactions() => IAPStoreEvents.Instance.Receive("onUnfinishedTransactionsFetched", "[]");
}
