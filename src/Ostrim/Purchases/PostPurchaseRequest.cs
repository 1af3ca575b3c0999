namespace Quorvik.Ostrim;

/// <summary>A purchase, as it is stored and sent.</summary>
internal sealed record PostPurchaseRequest
{
    [JsonProperty("aid")] public string AppId { get; init; } = "";
    [JsonProperty("uid")] public string? UserId { get; init; }
    public PurchaseDetails PurchaseDetails { get; init; } = new();

    /// <summary>Whether the time of the purchase is on the server's clock.</summary>
    [JsonIgnore(JsonSerializer.Wire)] public bool HasServerTimeOffset { get; init; }
}
