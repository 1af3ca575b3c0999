namespace QV;

/// <summary>A purchase as the platform's store reports it.</summary>
/// <param name="ItemId">The product, as the platform's store names it.</param>
/// <param name="ItemType"><see cref="Subscription"/> for subscriptions, which are never consumed.</param>
/// <param name="OriginalJson">The receipt, exactly as it was signed.</param>
public sealed record VendorPurchase(string ItemId, string ItemType, string OrderId, string OriginalJson, string Signature)
{
    public const string Subscription = "subs";
}
