using System.Collections;
using System.Globalization;
using System.Text.Json;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sells products where there is no platform's store. A window says plainly that nothing is charged, and the game's own
/// server keeps the orders. The account belongs to this device, so all its players on that server share it.
/// </summary>
public sealed class LocalBilling : IStore
{
    /// <summary>For tests, so that no report counts it as income.</summary>
    private const string Currency = "XTS";

    private const int MicrosInCent = 10_000;

    /// <summary>Seconds until an order is paid that a developer has delayed.</summary>
    private const int LatePayment = 60;

    private StoredSettings? _file;
    private Routine? _waiting;

    private static IAPStoreEvents Events => IAPStoreEvents.Instance;

    private string Account
    {
        get
        {
            const string key = "account";
            _file ??= new(ServerAddress.Current.PathOf("till.json"));
            if (_file.GetText(key) is { Length: > 0 } account) return account;
            _file.Set(key, Guid.NewGuid().ToString());
            _file.Save();
            return _file.GetText(key);
        }
    }

    public bool Setup()
    {
        StoreManager.Instance.PurchasesRestored -= ShowRestored;
        StoreManager.Instance.PurchasesRestored += ShowRestored;
        Events.Receive("onBillingSupported");
        Events.Receive("onStoreInitialized");
        return true;
    }

    public string GetTransactionId(VendorPurchase purchase) => purchase.OrderId;

    public void PurchaseItem(string vendorProductId) => StoreManager.Instance.StartRoutine(Purchase(vendorProductId));

    public bool ConsumeItem(VendorPurchase purchase)
    {
        if (purchase.ItemType == VendorPurchase.Subscription) return true;
        Ask(new BillingConsumeRequest(Account, purchase.OrderId), _ => Events.Report("onProductConsume", purchase.ItemId));
        return false;
    }

    public void RefreshProductDetails(IReadOnlyList<string> vendorProductIds) => Ask(new BillingProductsRequest(Account), answer =>
    {
        if (answer is null) Events.Receive("onMarketItemsRefreshFailed", """{"errorMessage": "no connection"}""");
        else Events.Receive("onProductDetailsRefreshed",
            JsonSerializer.Serialize(answer.Products.Where(product => vendorProductIds.Contains(product.ProductId))
            .Select(static product => new Dictionary<string, string>
            {
                ["productId"] = product.ProductId, ["price"] = Write(product.Cents), ["currencyCode"] = Currency,
                ["priceMicros"] = ((long)product.Cents * MicrosInCent).ToString(CultureInfo.InvariantCulture),
            })));
    });

    public void FetchUnfinishedTransactions() => Ask(new BillingOrdersRequest(Account, ProfileManager.Player?.VipInfo is not { Active: true }), answer =>
    {
        if (answer is null)
        {
            Events.Receive("onUnfinishedTransactionsFetchFailed", "no connection");
            return;
        }
        if (answer.IsSetNextPayment) WaitForPayment(answer.NextPayment);
        Events.Receive("onUnfinishedTransactionsFetched", JsonSerializer.Serialize(answer.Orders.Select(Describe)));
    });

    /// <summary>Writes an amount in euro, as the player's language does.</summary>
    internal static string Write(int cents)
    {
        var format = (NumberFormatInfo)CultureInfo.CurrentCulture.NumberFormat.Clone();
        format.CurrencySymbol = "€";
        return (cents / 100m).ToString("C2", format);
    }

    private IEnumerator Purchase(string id)
    {
        var list = ThriftServer.Instance.Send(new BillingProductsRequest(Account), muteError: true);
        yield return list.Blocking();
        if (list.Payload?.Products.Find(product => product.ProductId == id) is not { } product)
        {
            Events.Report("onProductPurchaseServiceUnavailable", id);
            yield break;
        }
        if (product.IsOwned)
        {
            Events.Report("onProductPurchaseAlreadyOwned", id);
            yield break;
        }
        var model = new PurchasePopupModel(id, product.Cents, list.Payload.IsSetAllowance ? list.Payload.Allowance : null);
        // Stays the same when the player tries again, so that the order is made once.
        var purchaseId = Guid.NewGuid().ToString();
        while (true)
        {
            yield return model.AskPlayer();
            if (model.Choice is not (PurchaseChoice.Buy or PurchaseChoice.BuyLate))
            {
                model.Close();
                Events.Report(model.Choice switch
                {
                    PurchaseChoice.Owned => "onProductPurchaseAlreadyOwned",
                    PurchaseChoice.Unavailable => "onProductPurchaseServiceUnavailable",
                    PurchaseChoice.Error => "onProductPurchaseServiceError",
                    _ => "onProductPurchaseCancelled",
                }, id);
                // An error doesn't tell whether an order was made, so ask for the orders.
                if (model.Choice == PurchaseChoice.Error) WaitForPayment(0);
                yield break;
            }
            var delay = model.Choice == PurchaseChoice.BuyLate ? LatePayment : 0;
            var purchase = ThriftServer.Instance.Send(new BillingPurchaseRequest(Account, id, purchaseId, delay), muteError: true);
            yield return purchase;
            yield return model.Ring();
            if (purchase.Payload is { } answer and not { Outcome: BillingOutcome.OverAllowance })
            {
                model.Close();
                ReportOutcome(answer);
                yield break;
            }
            model.Fail(mayBeOrdered: purchase.Payload is null);
        }

        void ReportOutcome(BillingPurchaseResponse answer)
        {
            if (answer.Order is { } order) Events.Receive("onProductPurchase", JsonSerializer.Serialize(Describe(order)));
            else Events.Report(answer.Outcome switch
            {
                BillingOutcome.Pending => "onProductPurchaseServiceError",
                BillingOutcome.AlreadyOwned => "onProductPurchaseAlreadyOwned",
                _ => "onProductPurchaseServiceUnavailable",
            }, id);
            if (answer.Outcome == BillingOutcome.Pending) WaitForPayment(LatePayment);
        }
    }

    private static Dictionary<string, string> Describe(BillingOrder order) => new()
    {
        ["itemId"] = order.ProductId, ["itemType"] = order.IsSubscription ? VendorPurchase.Subscription : "inapp",
        ["orderId"] = order.OrderId, ["originalJson"] = order.Receipt, ["signature"] = order.Signature,
    };

    /// <summary>Sends a request of the billing service. The player isn't asked about failures, since all of them can be repeated later.</summary>
    /// <param name="ended">Gets null if it has failed.</param>
    private static void Ask<T>(IRequest<T> request, Action<T?> ended) where T : Record, new()
    {
        StoreManager.Instance.StartRoutine(Steps());

        IEnumerator Steps()
        {
            var response = ThriftServer.Instance.Send(request, muteError: true);
            yield return response;
            ended(response.Payload);
        }
    }

    /// <summary>Reports orders when they are paid.</summary>
    private void WaitForPayment(int seconds)
    {
        _waiting?.Stop();
        _waiting = StoreManager.Instance.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return Wait.Real(seconds + 1);
            // Nobody would see the goods arrive while the window of another purchase is open.
            while (PopupManager.Instance.PopupIsActive) yield return null;
            var orders = ThriftServer.Instance.Send(new BillingOrdersRequest(Account, false), muteError: true);
            yield return orders;
            foreach (var order in orders.Payload?.Orders ?? []) Events.Receive("onProductPurchase", JsonSerializer.Serialize(Describe(order)));
            if (orders.Payload is { IsSetNextPayment: true } answer) WaitForPayment(answer.NextPayment);
            else if (orders.Payload is { Orders.Count: 0 }) Events.Receive("onProductPendingExists", "false");
        }
    }

    /// <summary>Shows what was paid earlier, once the player can see it.</summary>
    private static void ShowRestored(IReadOnlyList<VendorPurchase> purchases)
    {
        StoreManager.Instance.StartRoutine(Steps());

        IEnumerator Steps()
        {
            while (SceneManager.Instance.SceneController?.SceneModel is not { } screen
                || !screen.Interruptions.HasFlag(Interruptions.Prompts)) yield return null;
            PopupManager.Instance.LoadPopup(new PurchasePopupModel(purchases));
        }
    }
}
