using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Arranges its children in lines from the top left, like words. They keep their sizes, but those with the width "*" fill a
/// line. A child of another width than the one before it begins a new line, so that every line is a row of equal columns.
/// </summary>
public sealed class FlowGroup : LayoutGroup
{
    private const float Rounding = 0.01f;

    private Vector2 _spacing;

    [Set] public Vector2 Spacing { get => _spacing; set => this.Change(ref _spacing, value); }

    public override bool ControlsSize(LayoutRect child, Axis axis) => axis == Axis.Horizontal && child.WidthSource == SizeSource.Rest;

    protected override Sizes MeasureChildren(Axis axis)
    {
        var needed = PaddingAlong(axis) + (axis == Axis.Vertical ? Flow(place: false) : Placed.Count > 0 ? Placed.Max(WidthOf) : 0);
        return new(needed, needed, 0);
    }

    /// <summary>The lines depend on the width, which is known in both passes.</summary>
    public override void Arrange(Axis axis) => Flow(place: true);

    /// <returns>The height of all lines.</returns>
    private float Flow(bool place)
    {
        var room = Rect.Width - PaddingAlong(Axis.Horizontal);
        float left = 0, top = 0, height = 0, previous = 0;
        foreach (var child in Placed)
        {
            var width = child.WidthSource == SizeSource.Rest ? room : child.Width;
            if (left > 0 && (MathF.Abs(width - previous) > Rounding || left + width > room + Rounding))
            {
                top += height + _spacing.Y;
                (left, height) = (0, 0);
            }
            if (place)
            {
                child.Place(Axis.Horizontal, Padding.Left + left, width);
                child.Place(Axis.Vertical, Padding.Top + top, child.Height);
            }
            left += width + _spacing.X;
            (height, previous) = (MathF.Max(height, child.Height), width);
        }
        return top + height;
    }

    private static float WidthOf(LayoutRect child) => child.WidthSource == SizeSource.Rest ? 0 : child.Width;
}
