namespace QV;

public sealed class AssetLoadException(string message) : Exception(message);
