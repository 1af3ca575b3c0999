using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Leaves the object that brought it, so that it may outlive it, and goes some seconds later.</summary>
public sealed class DetachAndDestroy : Component
{
    /// <summary>1 is its parent, 2 the one above.</summary>
    [Set] public int ReparentUpwards { get; set; } = 1;

    [Set] public float DestroySeconds { get; set; }

    protected override void OnFirstFrame() => StartRoutine(Detach());

    private IEnumerator Detach()
    {
        var home = Object;
        for (var steps = ReparentUpwards; steps > 0 && home is not null; steps--) home = home.Parent;
        Object.SetParent(home, keepPlace: true);
        yield return Wait.Seconds(DestroySeconds);
        Object.Destroy();
    }
}
