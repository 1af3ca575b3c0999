using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Runs routines with a completion step. Routines that end immediately run it at the end of the frame, all others
/// when the harness is disabled.
/// </summary>
public sealed class RoutineHarness : Component, ILateUpdate
{
    private readonly List<(Routine? Routine, Action? Finally)> _entries = [];
    private bool _noReentrancy;

    public Routine? Add(IEnumerator routine, Action? after = null)
    {
        if (!Object.ActiveInTree)
        {
            after?.Invoke();
            return null;
        }
        var handle = StartRoutineFast(routine);
        _entries.Insert(0, (handle, after));
        return handle;
    }

    public void LateUpdate()
    {
        if (_noReentrancy || _entries.Count == 0) return;
        _noReentrancy = true;
        try
        {
            for (var i = _entries.Count - 1; i >= 0; i--)
            {
                if (_entries[i] is not (null, var after)) continue;
                _entries.RemoveAt(i);
                after?.Invoke();
            }
        }
        finally { _noReentrancy = false; }
    }

    public void Finally()
    {
        if (_noReentrancy) return;
        _noReentrancy = true;
        try
        {
            var entries = _entries.ToArray();
            _entries.Clear();
            foreach (var (_, after) in entries) after?.Invoke();
        }
        finally { _noReentrancy = false; }
    }

    protected override void OnDisabled() => Finally();
}
