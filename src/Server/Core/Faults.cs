using QV.Protocol;

namespace QV.Server;

/// <summary>Injects network and server faults, for developers and tests.</summary>
public sealed class Faults
{
    private readonly List<Fault> _faults = [];
    private int _stalled;

    /// <summary>The number of requests that are stalled at the moment.</summary>
    public int Stalled => Volatile.Read(ref _stalled);

    /// <param name="path">Applies to requests whose path contains this text; empty for all.</param>
    public Fault Inject(FaultKind kind, string path = "", int times = 1, Error? error = null) => Add(new(kind, path, times) { Error = error });

    /// <summary>Answers reports with a text and an HTTP status.</summary>
    public Fault InjectAnswer(string text, int status, string path, int times = 1) =>
        Add(new(FaultKind.Answer, path, times) { Answer = text, Status = status });

    private Fault Add(Fault fault)
    {
        lock (_faults) _faults.Add(fault);
        return fault;
    }

    public Fault Inject(ErrorReason reason, string path = "", int times = 1) => Inject(FaultKind.Error, path, times, new(reason, "injected"));

    public void Clear()
    {
        lock (_faults)
        {
            foreach (var fault in _faults) fault.Release();
            _faults.Clear();
        }
    }

    /// <summary>Stalls a request until the fault is released.</summary>
    internal async Task Stall(Fault fault, CancellationToken aborted)
    {
        Interlocked.Increment(ref _stalled);
        try { await fault.Released.WaitAsync(aborted); }
        finally { Interlocked.Decrement(ref _stalled); }
    }

    /// <summary>Returns the fault that affects this request, and counts the hit. Null if there is none.</summary>
    /// <param name="isReport">Reports arrive in the background, so only faults that name their path affect them.</param>
    internal Fault? TakeFor(string path, bool isReport = false)
    {
        lock (_faults) return _faults.Find(fault => (!isReport || fault.Path != "") && fault.TryHit(path));
    }
}
