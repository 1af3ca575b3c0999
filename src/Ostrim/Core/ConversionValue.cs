namespace Quorvik.Ostrim;

/// <summary>A value that the service assigns to the installation, and wants back with each request.</summary>
/// <param name="Timestamp">When it was assigned, in milliseconds since 1970.</param>
internal sealed record ConversionValue(string Value, string Timestamp);
