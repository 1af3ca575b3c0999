using QV.AnalyticsEvents;
using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>A purchase is reported as what was paid and what was received, with a common instance id.</summary>
public sealed partial class TallixAnalytics
{
    private const string RealMoney = "IAP", Currency = nameof(LootItemType.Currency);

    public override void PurchaseStoreProduct(StoreProduct product, string purchaseType, string? screenDetails) =>
        LogSpendPurchaseStoreProduct(product, purchaseType, screenDetails, NewInstance());

    public override void PurchaseStoreProductWithResponse(StoreProduct product, string purchaseType, string? screenDetails, PurchaseItemResponse response)
    {
        var instance = NewInstance();
        LogSpendPurchaseStoreProduct(product, purchaseType, screenDetails, instance);
        foreach (var reward in response.Rewards) LogReward(product.StoreProductId, instance, $"{reward.Type}", reward.Id, reward.Amount);
    }

    public override void RecurringPassClaim(StoreProduct product, int recurringIndex, int recurringTotal, string productInstanceId)
    {
        var instance = NewInstance();
        _tallix.ResetSequenceNumber();
        LogEvent(new PassClaim { Id = product.StoreProductId, Itmtyp = productInstanceId, Itmlvl = recurringIndex, Itmqty = recurringTotal, Iid = instance });
        LogEvent(new PassReward
        {
            Id = product.StoreProductId, Itmtyp = $"{product.ItemType}", Itmid = product.ItemId,
            Itmqty = product.Amount, Iid = instance
        });
    }

    public override void PurchaseCardOffer(CardOffer cardOffer, string? screenDetails)
    {
        var instance = NewInstance();
        _tallix.ResetSequenceNumber();
        var spent = new SpendPurchase { Id = cardOffer.CardOfferId, Iid = instance, Details = screenDetails, Reason = "CardOffer" };
        if (!string.IsNullOrEmpty(cardOffer.IapProductId)) PayWithMoney(spent, cardOffer.IapProductId);
        else (spent.Itmtyp, spent.Itmid, spent.Itmqty) = (Currency, cardOffer.CurrencyId, cardOffer.CurrencyCost);
        LogEvent(spent);
        LogReward(cardOffer.CardOfferId, instance, $"{cardOffer.ProductType}", cardOffer.ProductId, cardOffer.ProductAmount);
    }

    public override void StoreRestock(Store store) => LogEvent(new SpendPurchase
    {
        Id = store.StoreId,
        Iid = NewInstance(),
        Details = Analytics.SerializedScreenDetails(Scene.StoreCurrencies, store.StoreId),
        Reason = "Restock",
        Itmtyp = Currency,
        Itmid = store.RestockCurrencyId,
        Itmqty = store.RestockCurrencyAmount,
    });

    public override void PurchaseSubscriptionOffer(SubscriptionOffer subsOffer, string? screenDetails, bool wasVipActive)
    {
        var instance = NewInstance();
        _tallix.ResetSequenceNumber();
        var spent = new SpendPurchase { Id = subsOffer.OfferId, Iid = instance, Details = screenDetails, Reason = "SubscriptionOffer" };
        if (Data.IapProducts.GetValueOrDefault(subsOffer.IapProductId) is { } bought) (spent.Itmtyp, spent.Itmid) = (RealMoney, bought.VendorProductId);
        LogEvent(spent);
        LogReward(subsOffer.OfferId, instance, "subs", subsOffer.OfferId, 1);
    }

    public override void InboxClaim(InboxMessage inboxMessage)
    {
        var instance = NewInstance();
        _tallix.ResetSequenceNumber();
        var claim = new InboxClaim { Id = inboxMessage.Id, Iid = instance, Itmtyp = "" };
        if (inboxMessage.HighlightedReward is { Type: LootItemType.Gift } highlighted && Data.Gifts.GetValueOrDefault(highlighted.Id) is { } gift)
            (claim.Itmtyp, claim.Itmid) = ($"{LootItemType.Gift}", gift.GiftId);
        LogEvent(claim);
        foreach (var reward in inboxMessage.Rewards)
            LogEvent(new InboxReward { Id = inboxMessage.Id, Iid = instance, Itmtyp = $"{reward.Type}", Itmid = reward.Id, Itmqty = reward.Amount });
    }

    public override void IAPTransaction(string storeName, string transactionId, string itemName, string itemId, string itemCategory, float price,
        long priceMicros, string currencyCode, string productInstanceId)
    {
        LogEvent(new IapTransaction
        {
            Iid = transactionId,
            Id = itemName,
            Itmtyp = itemCategory,
            Itmid = itemId,
            Price = price,
            Pricemicros = priceMicros,
            Currencycode = currencyCode,
            Finalid = productInstanceId,
        });
    }

    private void LogSpendPurchaseStoreProduct(StoreProduct product, string purchaseType, string? screenDetails, string instance)
    {
        _tallix.ResetSequenceNumber();
        var spent = new SpendPurchase { Id = product.StoreProductId, Iid = instance, Details = screenDetails, Reason = purchaseType };
        if (!string.IsNullOrEmpty(product.IapProductId)) PayWithMoney(spent, product.IapProductId);
        else (spent.Itmtyp, spent.Itmid, spent.Itmqty) = ($"{product.BillingType}", product.BillingCurrencyId, product.BillingPrice);
        LogEvent(spent);
        LogReward(product.StoreProductId, instance, $"{product.ItemType}", product.ItemId, product.Amount);
    }

    private void LogReward(string id, string instance, string type, string item, long amount) =>
        LogEvent(new SpendReward { Id = id, Iid = instance, Itmtyp = type, Itmid = item, Itmqty = amount });

    private static void PayWithMoney(SpendPurchase spent, string productId) =>
        (spent.Itmtyp, spent.Itmid, spent.Itmqty) = (RealMoney, Data.IapProducts.GetValueOrDefault(productId)?.VendorProductId, 1);

    private static string NewInstance() => $"{Guid.NewGuid()}";
}
