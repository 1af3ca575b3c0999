namespace Quorvik.Ostrim;

public sealed record PurchaseDetails
{
    public ProductType ProductType { get; init; }
    public SubscriptionFeeType? SubscriptionFeeType { get; init; }
    public string ProductId { get; init; } = "";
    public string TransactionId { get; init; } = "";
    public string ReceiptSignature { get; init; } = "";

    [JsonIgnore(JsonSerializer.LogText)] public string PurchaseReceipt { get; init; } = "";

    /// <summary>In milliseconds since 1970. Set by the SDK.</summary>
    public long PurchaseTime { get; internal init; }
}
