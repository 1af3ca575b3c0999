using QV.Protocol;

namespace QV.Server;

public enum FaultKind
{
    /// <summary>An answer that is none of the game's.</summary>
    Refuse,
    /// <summary>Keeps the request and is silent until released.</summary>
    Stall,
    /// <summary>Half of the answer, then silence until released.</summary>
    StallHalfway,
    /// <summary>Cuts the connection; nothing was done.</summary>
    Break,
    /// <summary>Does what was asked and cuts the connection.</summary>
    LoseAnswer,
    /// <summary>Half of the answer, then the connection is cut.</summary>
    CutAnswer,
    /// <summary>The whole answer, with a mistake in the middle.</summary>
    Spoil,
    /// <summary>Answers with an error of one's choice.</summary>
    Answer,
}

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

/// <summary>What developers and tests let go wrong, so that it can be seen what the client does about it.</summary>
public sealed class Faults
{
    private readonly List<Fault> _faults = [];

    /// <param name="path">Part of the paths that it concerns; empty for all.</param>
    public Fault Next(FaultKind kind, string path = "", int times = 1, Error? error = null)
    {
        var fault = new Fault(kind, path, times) { Error = error };
        lock (_faults) _faults.Add(fault);
        return fault;
    }

    public Fault Next(ErrorReason reason, string path = "", int times = 1) => Next(FaultKind.Answer, path, times, new(reason, "as asked"));

    public void Clear()
    {
        lock (_faults)
        {
            foreach (var fault in _faults) fault.Release();
            _faults.Clear();
        }
    }

    internal Fault? Meet(string path)
    {
        lock (_faults) return _faults.Find(fault => fault.TryHit(path));
    }
}
