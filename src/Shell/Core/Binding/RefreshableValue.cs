using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A value that can be out of date, and the routine that brings it up to date.</summary>
public sealed class RefreshableValue<T>(Func<IEnumerator> refresh, Func<T> value)
{
    public bool NeedsRefresh { get; private set; }
    public T Value => value();

    public void ValueNeedsRefresh() => NeedsRefresh = true;

    /// <summary>Whoever owns the value says so when the new one is there.</summary>
    public void ValueDidRefresh() => NeedsRefresh = false;

    /// <summary>Null when there is nothing to wait for.</summary>
    public Routine? WaitForRefreshRoutine(Component host) => NeedsRefresh ? host.StartRoutine(refresh()) : null;
}
