using QV.Protocol;

namespace QV.Server;

/// <summary>A fault that affects a given number of requests.</summary>
public sealed class Fault(FaultKind kind, string path, int times)
{
    private readonly TaskCompletionSource _released = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private int _hits;

    public FaultKind Kind => kind;
    public string Path => path;
    public int Times => times;
    public Error? Error { get; init; }

    /// <summary>The text and the HTTP status of <see cref="FaultKind.Answer"/>.</summary>
    public string Answer { get; init; } = "";
    public int Status { get; init; } = 200;

    /// <summary>How many requests it has affected.</summary>
    public int Hits => Volatile.Read(ref _hits);

    /// <summary>Releases all requests that it has stalled.</summary>
    public void Release() => _released.TrySetResult();

    internal Task Released => _released.Task;

    internal bool TryHit(string requested)
    {
        if (_hits == times || !requested.Contains(path, StringComparison.Ordinal)) return false;
        _hits++;
        return true;
    }
}
