namespace QV;

/// <summary>Thrown for a condition that this version can't evaluate.</summary>
public sealed class UnreadableGateException(string message) : Exception(message);
