namespace QV.Server;

/// <summary>A purchase that was paid.</summary>
/// <param name="ProductId">The product, as the platform's store names it.</param>
/// <param name="End">When a subscription ends. Null for other products.</param>
public sealed record Receipt(string OrderId, string ProductId, DateTime? End);
