using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

public sealed partial class StoreManager
{
    /// <summary>How long a purchase that wasn't paid waits for earlier ones, in seconds.</summary>
    private const double RestorePatience = 1;

    /// <summary>In seconds. A server may have to ask the platform's store about a receipt, which takes longer than other requests.</summary>
    private const float RedeemTimeout = 10;

    /// <summary>The orders that the server redeems now.</summary>
    private readonly HashSet<string> _redeeming = [];

    private readonly List<VendorPurchase> _analyticsPendingQueue = [];

    /// <summary>The purchase that the platform's store handles now.</summary>
    private OffersBuyResult? _purchase;

    /// <summary>Its product, as the platform's store names it.</summary>
    private string _purchasedItemId = "";

    private bool _isConsuming;

    /// <summary>Raised when products have arrived that nobody waited for: they were paid earlier.</summary>
    public event Action<IReadOnlyList<VendorPurchase>>? PurchasesRestored;

    /// <summary>Starts the purchase of a product. There is one at a time: a second one fails at once.</summary>
    public OffersBuyResult BuyIAPProduct(string iapProductId)
    {
        var result = new OffersBuyResult();
        if (_purchase is not null || !Data.IapProducts.TryGetValue(iapProductId, out var product)) result.Fail(ErrorReason.Client_IAP_TryAgain);
        else
        {
            (_purchase, _purchasedItemId) = (result, product.VendorProductId);
            StartRoutine(Purchase(result, product.VendorProductId));
        }
        return result;
    }

    private IEnumerator Purchase(OffersBuyResult purchase, string vendorProductId)
    {
        while (_isRefreshing) yield return null;
        // An error of the store may have ended it in the meantime.
        if (_purchase == purchase) Store.PurchaseItem(vendorProductId);
    }

    private OffersBuyResult? TakePurchase()
    {
        var purchase = _purchase;
        _purchase = null;
        return purchase;
    }

    /// <summary>During a purchase, an earlier one of another product can be paid.</summary>
    private void OnProductPurchase(VendorPurchase bought) =>
        StartRoutine(RedeemAndReport(bought, bought.ItemId == _purchasedItemId ? TakePurchase() : null));

    /// <param name="buyer">Null for a purchase that was paid late.</param>
    private IEnumerator RedeemAndReport(VendorPurchase bought, OffersBuyResult? buyer)
    {
        var result = buyer ?? new();
        yield return Redeem(bought, result);
        if (buyer is null && result.Pack is not null) PurchasesRestored?.Invoke([bought]);
    }

    /// <summary>
    /// Lets the server grant what was bought, and consumes the purchase. If the server can't read the receipt, the purchase stays
    /// in the platform's store, and is redeemed later. An order that it knows already is consumed too.
    /// </summary>
    private IEnumerator Redeem(VendorPurchase bought, OffersBuyResult result)
    {
        // The store may report the same order twice, for example after it was paid late.
        if (!_redeeming.Add(bought.OrderId))
        {
            result.Fail(ErrorReason.Client_IAP_TryAgain);
            yield break;
        }
        try
        {
            var offer = IAPProduct.OfferFromPlatformId(Data, bought.ItemId);
            Error? error;
            PurchasePack? pack;
            var (receipt, signature) = (bought.OriginalJson, bought.Signature);
            switch (offer?.OfferType)
            {
                case null or PurchasableOfferType.LegacyStoreProduct:
                    var item = Send(new PurchaseItemRequest { GooglePayload = new(receipt, signature) });
                    yield return item;
                    (error, pack) = (item.Error, PackOf(PurchasableOfferType.Card, item.Payload?.Rewards));
                    break;
                case PurchasableOfferType.Subscription or PurchasableOfferType.InboxCampaign:
                    var store = Send(new StoreBuyOfferRequest(offer.OfferId) { GooglePayload = new(receipt, signature) });
                    yield return store;
                    (error, pack) = (store.Error, PackOf(offer.OfferType, store.Payload?.Rewards.Select(static reward => reward.Reward)));
                    break;
                default:
                    var iap = Send(new PurchaseIAPRequest { GooglePayload = new(receipt, signature), OfferId = offer.OfferId });
                    yield return iap;
                    (error, pack) = (iap.Error, iap.Payload?.Pack);
                    break;
            }
            if (error is null) AddAnalyticsIAPTransaction(bought);
            else World.Log.Warning($"the server has refused order {bought.OrderId}: {error.ErrorReason} {error.ErrorDetails}");
            result.End(pack, error);
            if (error is null or { ErrorReason: ErrorReason.IAP_ReceiptInvalid }) yield return Consume(bought);
        }
        finally { _redeeming.Remove(bought.OrderId); }

        static ThriftServer.ResponseWithErrors<T> Send<T>(IRequest<T> request) where T : Record, new() =>
            ThriftServer.Instance.QueueRequestWithErrors(ThriftServer.Request.For(request) with { CustomTimeout = RedeemTimeout });

        static PurchasePack? PackOf(PurchasableOfferType type, IEnumerable<Reward>? rewards) =>
            rewards is null ? null : new((OfferType)(int)type) { Rewards = [.. rewards.Select(static reward => reward.AsPurchaseReward())] };
    }

    private IEnumerator Consume(VendorPurchase bought)
    {
        while (_isConsuming) yield return null;
        _isConsuming = !Store.ConsumeItem(bought);
        while (_isConsuming) yield return null;
    }

    private void OnProductConsume(string vendorProductId)
    {
        _isConsuming = false;
        if (_incompletePurchases.Remove(vendorProductId)) PricesChanged?.Invoke();
    }

    /// <summary>Shows prices again after errors that left no order behind.</summary>
    private void OnProductPendingExists(bool exists)
    {
        if (exists || _incompletePurchases.Count == 0) return;
        _incompletePurchases.Clear();
        PricesChanged?.Invoke();
    }

    private void OnProductPurchaseServiceError(string vendorProductId)
    {
        if (_incompletePurchases.Add(vendorProductId)) PricesChanged?.Invoke();
        FailWithMessage($"{IAP_TITLE}", $"{IAP_PURCHASE_IN_PROGRESS_MESSAGE}");
    }

    /// <summary>Ends a purchase that wasn't paid now. The store may have an earlier one of the same product, which the player gets instead.</summary>
    private void EndAfterRestore(string vendorProductId, ErrorReason reason)
    {
        if (TakePurchase() is { } purchase) StartRoutine(Restore());

        IEnumerator Restore()
        {
            var expected = _expected = new(vendorProductId);
            var found = expected.Result;
            var end = World.Clock.RealTime + RestorePatience;
            var pass = StartRoutine(ProcessUnfinishedTransactions());
            while (!pass.Ended && !found.Done && World.Clock.RealTime < end) yield return null;
            _expected = null;
            expected.IsGivenUp = !found.Done;
            // Only somebody who wanted to pay is told that the product belongs to another player.
            if (found.Pack is not null || (found.Done && reason != ErrorReason.Client_IAP_Canceled)) purchase.End(found.Pack, found.Error);
            purchase.Fail(reason);
        }
    }

    private void AddAnalyticsIAPTransaction(VendorPurchase bought)
    {
        _analyticsPendingQueue.Add(bought);
        SubmitPendingAnalytics();
    }

    /// <summary>Reports purchases whose price is known.</summary>
    private void SubmitPendingAnalytics()
    {
        foreach (var bought in _analyticsPendingQueue.ToArray())
        {
            if (!_priceTable.TryGetValue(bought.ItemId, out var price)) continue;
            SubmitAnalyticsIAPTransaction(bought, price);
            _analyticsPendingQueue.Remove(bought);
        }
    }

    private void SubmitAnalyticsIAPTransaction(VendorPurchase bought, VendorProductPrice price)
    {
        if (IAPProduct.OfferFromPlatformId(Data, bought.ItemId) is not { } offer) return;
        var product = offer.OfferType == PurchasableOfferType.LegacyStoreProduct ? Data.StoreProducts.GetValueOrDefault(offer.OfferId) : null;
        var instance = product is null ? null : ProfileManager.Player?.RecurringProducts?.GetValueOrDefault(product.StoreProductId)?.ProductInstanceId;
        var (name, category) = product is null ? (offer.OfferId, $"{offer.OfferType}") : ($"{product.Display}", product.ItemId);
        Analytics.Instance.IAPTransaction(OriginatingStoreUtil.GetAnalyticsOriginatingStore(), Store.GetTransactionId(bought), name, bought.ItemId,
            category, price.GetPrice(), price.GetPriceMicros(), price.CurrencyCode, instance ?? "");
    }
}
