namespace QV;

/// <summary>A condition that makes no sense to this program.</summary>
public sealed class UnreadableGateException(string message) : Exception(message);
