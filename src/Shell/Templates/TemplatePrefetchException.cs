namespace QV;

/// <summary>Thrown if a template requests an asset that can't be preloaded.</summary>
public sealed class TemplatePrefetchException(string message) : Exception(message);
