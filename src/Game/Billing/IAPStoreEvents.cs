using System.Text.Json;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Receives the messages of the platform's store, which are texts, and raises them as events. They arrive on the main thread,
/// between two frames.
/// </summary>
public sealed class IAPStoreEvents : SingletonNamedObject<IAPStoreEvents>
{
    public event Action? OnStoreInitialized, OnBillingSupported, OnBillingNotSupported, OnRestoreTransactionsStarted, OnMarketItemsRefreshStarted;

    /// <summary>The argument is the product.</summary>
    public event Action<string>? OnProductPurchaseStarted, OnProductPurchaseCancelled, OnProductPurchaseAlreadyOwned,
        OnProductPurchaseServiceUnavailable, OnProductPurchaseServiceError,
        OnProductConsumeStarted, OnProductConsume;

    public event Action<VendorPurchase>? OnProductPurchase;

    /// <summary>The prices, by product.</summary>
    public event Action<IReadOnlyDictionary<string, VendorProductPrice>>? OnProductDetailsRefreshed;

    public event Action<IReadOnlyList<VendorPurchase>>? OnUnfinishedTransactionsFetched;

    /// <summary>The argument is the reason.</summary>
    public event Action<string>? OnMarketItemsRefreshFailed, OnUnfinishedTransactionsFetchFailed;

    public event Action<int>? OnUnexpectedStoreError, OnRestoreTransactionsFinished;
    public event Action<bool>? OnProductPendingExists;

    /// <summary>Receives a message about a single product.</summary>
    public void Report(string message, string itemId) =>
        Receive(message, JsonSerializer.Serialize(new Dictionary<string, string> { ["itemId"] = itemId }));

    /// <param name="message">Its name, such as "onProductPurchase". Unknown messages are ignored.</param>
    public void Receive(string message, string text = "")
    {
        // Receipts are secret, so the log only gets the names.
        World.Log.Info($"store: {message}");
        switch (message)
        {
            case "onStoreInitialized": OnStoreInitialized?.Invoke(); break;
            case "onBillingSupported": OnBillingSupported?.Invoke(); break;
            case "onBillingNotSupported": OnBillingNotSupported?.Invoke(); break;
            case "onRestoreTransactionsStarted": OnRestoreTransactionsStarted?.Invoke(); break;
            case "onMarketItemsRefreshStarted": OnMarketItemsRefreshStarted?.Invoke(); break;
            case "onProductPurchaseStarted": OnProductPurchaseStarted?.Invoke(ItemOf(text)); break;
            case "onProductPurchaseCancelled": OnProductPurchaseCancelled?.Invoke(ItemOf(text)); break;
            case "onProductPurchaseAlreadyOwned": OnProductPurchaseAlreadyOwned?.Invoke(ItemOf(text)); break;
            case "onProductPurchaseServiceUnavailable": OnProductPurchaseServiceUnavailable?.Invoke(ItemOf(text)); break;
            case "onProductPurchaseServiceError": OnProductPurchaseServiceError?.Invoke(ItemOf(text)); break;
            case "onProductConsumeStarted": OnProductConsumeStarted?.Invoke(ItemOf(text)); break;
            case "onProductConsume": OnProductConsume?.Invoke(ItemOf(text)); break;
            case "onProductPurchase":
                var bought = Read(text);
                OnProductPurchase?.Invoke(PurchaseOf(bought.TryGetProperty("extra", out var extra) ? extra : bought) with { ItemId = Field(bought, "itemId") });
                break;
            case "onProductDetailsRefreshed":
                // A store may list a product twice. The last price counts.
                var prices = new Dictionary<string, VendorProductPrice>();
                foreach (var item in Read(text).EnumerateArray())
                    prices[Field(item, "productId")] = new(Field(item, "currencyCode"), Field(item, "priceMicros"), Field(item, "price"));
                OnProductDetailsRefreshed?.Invoke(prices);
                break;
            case "onUnfinishedTransactionsFetched": OnUnfinishedTransactionsFetched?.Invoke([.. Read(text).EnumerateArray().Select(PurchaseOf)]); break;
            case "onUnfinishedTransactionsFetchFailed": OnUnfinishedTransactionsFetchFailed?.Invoke(text); break;
            case "onMarketItemsRefreshFailed": OnMarketItemsRefreshFailed?.Invoke(Field(Read(text), "errorMessage")); break;
            case "onUnexpectedStoreError": OnUnexpectedStoreError?.Invoke((int)Read(text).GetProperty("errorCode").GetDouble()); break;
            case "onRestoreTransactionsFinished":
                OnRestoreTransactionsFinished?.Invoke((int)Math.Floor(Read(text).GetProperty("numTransactions").GetDouble()));
                break;
            case "onProductPendingExists": OnProductPendingExists?.Invoke(bool.Parse(text)); break;
        }
    }

    private static JsonElement Read(string text)
    {
        using var document = JsonDocument.Parse(text);
        return document.RootElement.Clone();
    }

    private static string ItemOf(string text) => Field(Read(text), "itemId");

    private static VendorPurchase PurchaseOf(JsonElement item) =>
        new(Field(item, "itemId"), Field(item, "itemType"), Field(item, "orderId"), Field(item, "originalJson"), Field(item, "signature"));

    private static string Field(JsonElement item, string name) => item.TryGetProperty(name, out var value) ? value.ToString() : "";
}
