using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>A value that can become stale, and the routine that refreshes it.</summary>
public sealed class RefreshableValue<T>(Func<IEnumerator> refresh, Func<T> value)
{
    public bool NeedsRefresh { get; private set; }
    public T Value => value();

    public void ValueNeedsRefresh() => NeedsRefresh = true;

    /// <summary>Call it when the new value is available.</summary>
    public void ValueDidRefresh() => NeedsRefresh = false;

    /// <summary>Returns null if the value is up to date.</summary>
    public Routine? WaitForRefreshRoutine(Component host) => NeedsRefresh ? host.StartRoutine(refresh()) : null;
}
