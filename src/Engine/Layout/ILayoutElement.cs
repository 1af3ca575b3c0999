namespace Vantorial.Engine;

/// <summary>
/// A component that reports how large its rectangle should be. -1 means no preference. Call
/// <see cref="LayoutSystem.Touch"/> after a change.
/// </summary>
public interface ILayoutElement
{
    /// <summary>The element with the highest priority decides. At equal priority, the largest size is used.</summary>
    int LayoutPriority => 0;

    /// <summary>
    /// Calculates the sizes on this axis. The children are measured first. Heights are measured after all widths are
    /// final, so that texts can wrap.
    /// </summary>
    void Measure(Axis axis) { }

    float MinSize(Axis axis) => -1;
    float PreferredSize(Axis axis) => -1;

    /// <summary>The weight for the distribution of remaining space.</summary>
    float FlexibleSize(Axis axis) => -1;
}
