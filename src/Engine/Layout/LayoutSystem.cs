namespace Vantorial.Engine;

/// <summary>Keeps layout rectangles in order: whoever changes is marked, and all marked trees are settled once a frame.</summary>
public sealed class LayoutSystem(World world)
{
    internal World World { get; } = world;

    /// <summary>Something about this place changed that groups above it may care for.</summary>
    public void Touch(Transform place) { }

    /// <summary>Lays out everything that was touched since the last time.</summary>
    public void Settle() { }

    /// <summary>Lays out this tree now, also off screen and before it was ever drawn.</summary>
    public void Rebuild(LayoutRect root) { }
}
