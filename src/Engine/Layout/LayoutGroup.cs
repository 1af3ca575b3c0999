namespace Vantorial.Engine;

/// <summary>What all groups share: their padding, the children that they place, and the sizes that these add up to.</summary>
public abstract class LayoutGroup : Component, ILayoutElement, ILayoutGroup
{
    private readonly List<LayoutRect> _placed = [];
    private Insets _padding;
    private LayoutAlign _align;
    private Sizes _width, _height;

    [Set] public Insets Padding { get => _padding; set => this.Change(ref _padding, value); }
    [Set] public LayoutAlign Align { get => _align; set => this.Change(ref _align, value); }

    public float MinSize(Axis axis) => (axis == Axis.Horizontal ? _width : _height).Min;
    public float PreferredSize(Axis axis) => (axis == Axis.Horizontal ? _width : _height).Preferred;
    public float FlexibleSize(Axis axis) => (axis == Axis.Horizontal ? _width : _height).Flexible;

    public abstract bool ControlsSize(LayoutRect child, Axis axis);
    public abstract void Arrange(Axis axis);

    /// <summary>What the children need on this axis, padding included.</summary>
    protected abstract Sizes MeasureChildren(Axis axis);

    /// <summary>The active children that take part, in their order.</summary>
    protected IReadOnlyList<LayoutRect> Placed => _placed;

    public void Measure(Axis axis)
    {
        CollectPlaced();
        (axis == Axis.Horizontal ? ref _width : ref _height) = MeasureChildren(axis);
    }

    protected float PaddingAlong(Axis axis) =>
        axis == Axis.Horizontal ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;

    /// <summary>From the left or the top edge to where content of that size begins.</summary>
    protected float StartOf(Axis axis, float content)
    {
        var spare = LayoutRect.Along(Rect.Size, axis) - content - PaddingAlong(axis);
        return (axis == Axis.Horizontal ? _padding.Left : _padding.Top) + spare * _align.Share(axis);
    }

    protected override void OnEnabled() => this.TouchLayout();

    protected override void OnDisabled()
    {
        this.TouchLayout();
        // From now on they stand alone.
        for (var i = 0; i < _placed.Count; i++) World.Layout.Touch(_placed[i]);
    }

    private void CollectPlaced()
    {
        _placed.Clear();
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Transform is not LayoutRect child || !LayoutSystem.TakesPart(child)) continue;
            child.Unstretch();
            _placed.Add(child);
        }
    }

    protected readonly record struct Sizes(float Min, float Preferred, float Flexible);
}
