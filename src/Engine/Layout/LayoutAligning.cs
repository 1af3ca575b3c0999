namespace Vantorial.Engine;

internal static class LayoutAligning
{
    /// <summary>The part of the spare room that comes first: from the left, or from the top.</summary>
    public static float Share(this LayoutAlign align, Axis axis) =>
        0.5f * (axis == Axis.Horizontal ? (int)align % 3 : (int)align / 3);
}
