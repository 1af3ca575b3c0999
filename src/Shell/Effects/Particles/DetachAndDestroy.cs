using Vantorial.Engine;

namespace QV;

/// <summary>Detaches from its parent, so that it can outlive it, and is destroyed some seconds later.</summary>
public sealed class DetachAndDestroy : Component, IUpdate
{
    private double _end = double.PositiveInfinity;

    /// <summary>How many levels to move up: 1 is the parent, 2 the grandparent.</summary>
    [Set] public int ReparentUpwards { get; set; } = 1;

    [Set] public float DestroySeconds { get; set; }

    public void Update()
    {
        if (Clock.Time > _end) Object.Destroy();
    }

    protected override void OnFirstFrame()
    {
        var ancestor = Object;
        for (var steps = ReparentUpwards; steps > 0 && ancestor is not null; steps--) ancestor = ancestor.Parent;
        Object.SetParent(ancestor, keepPlace: true);
        _end = Clock.Time + DestroySeconds;
    }
}
