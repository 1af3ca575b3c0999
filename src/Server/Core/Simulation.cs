namespace QV.Server;

/// <summary>What developers simulate from the game's own page.</summary>
public sealed class Simulation
{
    private string? _lastError;

    /// <summary>The delay of all responses, except to the request that sets it.</summary>
    public TimeSpan Latency { get; set; }

    /// <summary>Whether this request wasn't answered with an error yet.</summary>
    internal bool IsNew(string? requestId)
    {
        if (_lastError == requestId) return false;
        _lastError = requestId;
        return true;
    }
}
