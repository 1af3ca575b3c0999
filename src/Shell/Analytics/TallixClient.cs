namespace QV;

/// <summary>The dimensions that are the same for all events of a run. Null leaves one out.</summary>
internal sealed record TallixClient(string? Version, string? Device, string? System, string? SystemVersion, string? Make, string? Model);
