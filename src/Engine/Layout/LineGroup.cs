namespace Vantorial.Engine;

/// <summary>
/// Arranges its children in a line. If the group controls the size of a child, it uses the sizes that the child's layout
/// elements ask for. Children without layout elements, or with a fixed size (<see cref="LayoutRect.WidthSource"/>), keep
/// their own.
/// </summary>
public abstract class LineGroup(Axis along) : LayoutGroup
{
    private float _spacing;
    private bool _controlWidth = true, _controlHeight = true, _expandWidth, _expandHeight, _reverse;

    /// <summary>The distance between two children; negative values make them overlap.</summary>
    [Set] public float Spacing { get => _spacing; set => this.Change(ref _spacing, value); }

    [Set] public bool ControlWidth { get => _controlWidth; set => this.Change(ref _controlWidth, value); }
    [Set] public bool ControlHeight { get => _controlHeight; set => this.Change(ref _controlHeight, value); }

    /// <summary>Whether remaining space is distributed to all children, even to those without a flexible size.</summary>
    [Set] public bool ExpandWidth { get => _expandWidth; set => this.Change(ref _expandWidth, value); }
    [Set] public bool ExpandHeight { get => _expandHeight; set => this.Change(ref _expandHeight, value); }

    /// <summary>Whether the children are arranged in reverse order.</summary>
    [Set] public bool Reverse { get => _reverse; set => this.Change(ref _reverse, value); }

    public override bool ControlsSize(LayoutRect child, Axis axis) =>
        (axis == Axis.Horizontal ? _controlWidth : _controlHeight) && !KeepsOwnSize(child, axis);

    protected override Sizes MeasureChildren(Axis axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        for (var i = 0; i < Placed.Count; i++)
        {
            var child = SizesOf(Placed[i], axis);
            if (axis == along)
            {
                min += child.Min;
                preferred += child.Preferred;
                flexible += child.Flexible;
            }
            else
            {
                min = Math.Max(min, child.Min);
                preferred = Math.Max(preferred, child.Preferred);
                flexible = Math.Max(flexible, child.Flexible);
            }
        }
        var around = PaddingAlong(axis) + (axis == along ? _spacing * Math.Max(0, Placed.Count - 1) : 0);
        return new(Math.Max(0, min + around), Math.Max(0, preferred + around), flexible);
    }

    public override void Arrange(Axis axis)
    {
        if (axis == along) ArrangeAlong(axis);
        else ArrangeAcross(axis);
    }

    private void ArrangeAlong(Axis axis)
    {
        var (min, preferred, flexible) = (MinSize(axis), PreferredSize(axis), FlexibleSize(axis));
        var size = LayoutRect.Along(Rect.Size, axis);
        // With too little space, all children shrink proportionally, down to their minimum. With spare space, the
        // flexible ones grow.
        var given = preferred > min ? Math.Clamp((size - min) / (preferred - min), 0, 1) : 1;
        var spare = Math.Max(0, size - preferred);
        var share = flexible > 0 ? spare / flexible : 0;
        var start = StartOf(axis, size - PaddingAlong(axis) - (flexible > 0 ? 0 : spare));
        for (var i = 0; i < Placed.Count; i++)
        {
            var child = Placed[_reverse ? Placed.Count - 1 - i : i];
            var sizes = SizesOf(child, axis);
            var room = sizes.Min + (sizes.Preferred - sizes.Min) * given + sizes.Flexible * share;
            Place(child, axis, start, room);
            start += room + _spacing;
        }
    }

    private void ArrangeAcross(Axis axis)
    {
        var inner = LayoutRect.Along(Rect.Size, axis) - PaddingAlong(axis);
        for (var i = 0; i < Placed.Count; i++)
        {
            var sizes = SizesOf(Placed[i], axis);
            var room = Math.Max(sizes.Min, sizes.Flexible > 0 ? inner : Math.Min(inner, sizes.Preferred));
            Place(Placed[i], axis, StartOf(axis, room), room);
        }
    }

    /// <summary>Aligns a child with a fixed size within the space assigned to it.</summary>
    private void Place(LayoutRect child, Axis axis, float at, float room)
    {
        var size = ControlsSize(child, axis) ? room : LayoutRect.Along(child.Size, axis);
        child.Place(axis, at + (room - size) * Align.Share(axis), size);
    }

    private Sizes SizesOf(LayoutRect child, Axis axis)
    {
        var expands = axis == Axis.Horizontal ? _expandWidth : _expandHeight;
        var size = LayoutRect.Along(child.Size, axis);
        if (!ControlsSize(child, axis)) return new(size, size, expands ? 1 : 0);
        var min = LayoutSystem.Read(child, LayoutSize.Min, axis, -1, out _);
        var preferred = LayoutSystem.Read(child, LayoutSize.Preferred, axis, -1, out _);
        var flexible = Math.Max(expands || child.SourceOf(axis) == SizeSource.Rest ? 1 : 0, LayoutSystem.Read(child, LayoutSize.Flexible, axis, 0, out _));
        if (min < 0 && preferred < 0 && flexible <= 0) return new(size, size, 0);
        min = Math.Max(0, min);
        return new(min, Math.Max(min, preferred), flexible);
    }

    /// <summary>A fixed size takes precedence over the size of a picture or text, but not over a <see cref="LayoutElement"/>.</summary>
    private static bool KeepsOwnSize(LayoutRect child, Axis axis)
    {
        if (child.SourceOf(axis) != SizeSource.Own) return false;
        LayoutSystem.Read(child, LayoutSize.Preferred, axis, -1, out var decider);
        return decider is null or { LayoutPriority: <= 0 };
    }
}
