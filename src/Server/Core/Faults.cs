using QV.Protocol;

namespace QV.Server;

/// <summary>Injects network and server faults, for developers and tests.</summary>
public sealed class Faults
{
    private readonly List<Fault> _faults = [];

    /// <param name="path">Applies to requests whose path contains this text; empty for all.</param>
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
