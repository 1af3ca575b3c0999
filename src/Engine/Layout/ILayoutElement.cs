namespace Vantorial.Engine;

/// <summary>
/// A component that says how large its rectangle wants to be. -1 means that it has no opinion: another element of
/// the same rectangle then decides. Whoever changes its mind calls <see cref="LayoutSystem.Touch"/>.
/// </summary>
public interface ILayoutElement
{
    /// <summary>The highest priority that has an opinion wins; among equals the largest size.</summary>
    int LayoutPriority => 0;

    /// <summary>
    /// Time to work out the sizes on this axis, those of the children being known. Heights come after all widths
    /// are settled, so that a text knows by then where it wraps.
    /// </summary>
    void Measure(Axis axis) { }

    float MinSize(Axis axis) => -1;
    float PreferredSize(Axis axis) => -1;

    /// <summary>Its share of the space that is left over.</summary>
    float FlexibleSize(Axis axis) => -1;
}
