namespace Vantorial.Engine;

internal static class LayoutAligning
{
    /// <summary>The part of the spare space before the content: 0 for left or top, 1 for right or bottom.</summary>
    public static float Share(this LayoutAlign align, Axis axis) =>
        0.5f * (axis == Axis.Horizontal ? (int)align % 3 : (int)align / 3);
}
