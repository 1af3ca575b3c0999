namespace QV;

/// <summary>
/// The store of the platform, which takes the money. Its outcomes arrive later, as messages to <see cref="IAPStoreEvents"/>;
/// every call has exactly one. A platform brings its own implementation, and gives it to <see cref="StoreProvider"/>.
/// </summary>
public interface IStore
{
    /// <summary>Connects to the billing service.</summary>
    /// <returns>False if that has to be tried again.</returns>
    bool Setup();

    /// <summary>Starts the purchase of a product.</summary>
    void PurchaseItem(string vendorProductId);

    /// <summary>Consumes a redeemed purchase, so that the product can be bought again.</summary>
    /// <returns>Whether there is nothing to consume, so that no message follows.</returns>
    bool ConsumeItem(VendorPurchase purchase);

    string GetTransactionId(VendorPurchase purchase);

    /// <summary>Asks for the prices of products.</summary>
    void RefreshProductDetails(IReadOnlyList<string> vendorProductIds);

    /// <summary>Asks for purchases that were paid and not consumed.</summary>
    void FetchUnfinishedTransactions();
}
