using QV.Protocol;

namespace QV.Server;

/// <summary>One way in which answers go wrong, for as many requests as it was made for.</summary>
public sealed class Fault(FaultKind kind, string path, int times)
{
    private readonly TaskCompletionSource _released = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private int _hits;

    public FaultKind Kind => kind;
    public string Path => path;
    public int Times => times;
    public Error? Error { get; init; }

    /// <summary>How many requests it has met.</summary>
    public int Hits => Volatile.Read(ref _hits);

    /// <summary>Lets all that it has stalled go on.</summary>
    public void Release() => _released.TrySetResult();

    internal Task Released => _released.Task;

    internal bool TryHit(string requested)
    {
        if (_hits == times || !requested.Contains(path, StringComparison.Ordinal)) return false;
        _hits++;
        return true;
    }
}
