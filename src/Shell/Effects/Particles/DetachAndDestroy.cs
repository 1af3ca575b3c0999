using Vantorial.Engine;

namespace QV;

/// <summary>Leaves the object that brought it, so that it may outlive it, and goes some seconds later.</summary>
public sealed class DetachAndDestroy : Component, IUpdate
{
    private double _end = double.PositiveInfinity;

    /// <summary>1 is its parent, 2 the one above.</summary>
    [Set] public int ReparentUpwards { get; set; } = 1;

    [Set] public float DestroySeconds { get; set; }

    public void Update()
    {
        if (Clock.Time > _end) Object.Destroy();
    }

    protected override void OnFirstFrame()
    {
        var home = Object;
        for (var steps = ReparentUpwards; steps > 0 && home is not null; steps--) home = home.Parent;
        Object.SetParent(home, keepPlace: true);
        _end = Clock.Time + DestroySeconds;
    }
}
