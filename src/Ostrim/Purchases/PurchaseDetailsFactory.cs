namespace Quorvik.Ostrim;

/// <summary>Describes purchases in the store of the platform.</summary>
public static class PurchaseDetailsFactory
{
    public static PurchaseDetails ForAndroidPurchase(string productId, string transactionId, string purchaseReceipt, string receiptSignature) => new()
    {
        ProductId = productId,
        TransactionId = transactionId,
        PurchaseReceipt = purchaseReceipt,
        ReceiptSignature = receiptSignature,
    };

    public static PurchaseDetails ForAndroidSubscription(string productId, string transactionId, string purchaseReceipt, string receiptSignature,
        SubscriptionFeeType subscriptionFeeType) =>
        ForAndroidPurchase(productId, transactionId, purchaseReceipt, receiptSignature) with
        {
            ProductType = ProductType.Subscription,
            SubscriptionFeeType = subscriptionFeeType,
        };
}
