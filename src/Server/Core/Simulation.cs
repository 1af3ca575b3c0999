namespace QV.Server;

/// <summary>What developers simulate from the game's own page.</summary>
public sealed class Simulation
{
    private string? _lastError;

    /// <summary>The delay of all responses, except to the request that sets it.</summary>
    public TimeSpan Latency { get; set; }

    /// <summary>Returns whether a request gets the error. Its retry doesn't, so that the game can go on.</summary>
    internal bool TakeError(string? requestId)
    {
        if (_lastError == requestId) return false;
        _lastError = requestId;
        return true;
    }
}
