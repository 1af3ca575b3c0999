namespace Vantorial.Engine;

/// <summary>
/// Places its children in one line. A child whose size it controls gets what its layout elements ask for; it keeps
/// its own size if there are none, or if that was said (<see cref="LayoutRect.WidthSource"/>).
/// </summary>
public abstract class LineGroup(Axis along) : LayoutGroup
{
    private float _spacing;
    private bool _controlWidth = true, _controlHeight = true, _expandWidth, _expandHeight, _reverse;

    /// <summary>Between two children; negative to let them overlap.</summary>
    [Set] public float Spacing { get => _spacing; set => this.Change(ref _spacing, value); }

    [Set] public bool ControlWidth { get => _controlWidth; set => this.Change(ref _controlWidth, value); }
    [Set] public bool ControlHeight { get => _controlHeight; set => this.Change(ref _controlHeight, value); }

    /// <summary>All children share the room that is left over, also those that did not ask for it.</summary>
    [Set] public bool ExpandWidth { get => _expandWidth; set => this.Change(ref _expandWidth, value); }
    [Set] public bool ExpandHeight { get => _expandHeight; set => this.Change(ref _expandHeight, value); }

    /// <summary>The last child comes first.</summary>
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
        // Less room than wanted: everybody gives way alike, down to its minimum. More: the flexible ones grow.
        var given = preferred > min ? Math.Clamp((size - min) / (preferred - min), 0, 1) : 1;
        var spare = Math.Max(0, size - preferred);
        var share = flexible > 0 ? spare / flexible : 0;
        var at = StartOf(axis, size - PaddingAlong(axis) - (flexible > 0 ? 0 : spare));
        for (var i = 0; i < Placed.Count; i++)
        {
            var child = Placed[_reverse ? Placed.Count - 1 - i : i];
            var wanted = SizesOf(child, axis);
            var room = wanted.Min + (wanted.Preferred - wanted.Min) * given + wanted.Flexible * share;
            Place(child, axis, at, room);
            at += room + _spacing;
        }
    }

    private void ArrangeAcross(Axis axis)
    {
        var inner = LayoutRect.Along(Rect.Size, axis) - PaddingAlong(axis);
        for (var i = 0; i < Placed.Count; i++)
        {
            var wanted = SizesOf(Placed[i], axis);
            var room = Math.Max(wanted.Min, wanted.Flexible > 0 ? inner : Math.Min(inner, wanted.Preferred));
            Place(Placed[i], axis, StartOf(axis, room), room);
        }
    }

    /// <summary>A child with a size of its own lies in its room as the group's alignment says.</summary>
    private void Place(LayoutRect child, Axis axis, float at, float room)
    {
        var size = ControlsSize(child, axis) ? room : LayoutRect.Along(child.Size, axis);
        child.Place(axis, at + (room - size) * Align.Share(axis), size);
    }

    private Sizes SizesOf(LayoutRect child, Axis axis)
    {
        var expands = axis == Axis.Horizontal ? _expandWidth : _expandHeight;
        var own = LayoutRect.Along(child.Size, axis);
        if (!ControlsSize(child, axis)) return new(own, own, expands ? 1 : 0);
        var min = LayoutSystem.Read(child, LayoutSize.Min, axis, -1, out _);
        var preferred = LayoutSystem.Read(child, LayoutSize.Preferred, axis, -1, out _);
        var flexible = Math.Max(expands || child.SourceOf(axis) == SizeSource.Rest ? 1 : 0, LayoutSystem.Read(child, LayoutSize.Flexible, axis, 0, out _));
        if (min < 0 && preferred < 0 && flexible <= 0) return new(own, own, 0);
        min = Math.Max(0, min);
        return new(min, Math.Max(min, preferred), flexible);
    }

    /// <summary>A size of one's own goes before a picture's or a text's, but not before a <see cref="LayoutElement"/>.</summary>
    private static bool KeepsOwnSize(LayoutRect child, Axis axis)
    {
        if (child.SourceOf(axis) != SizeSource.Own) return false;
        LayoutSystem.Read(child, LayoutSize.Preferred, axis, -1, out var decider);
        return decider is null or { LayoutPriority: <= 0 };
    }
}
