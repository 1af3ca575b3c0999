namespace QV;

/// <summary>A template wants something loaded that can't be loaded ahead.</summary>
public sealed class TemplatePrefetchException(string message) : Exception(message);
