namespace Vantorial.Engine;

/// <summary>Base class of the layout groups: padding, alignment and measuring.</summary>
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

    /// <summary>Returns the size that the children need on this axis, including padding.</summary>
    protected abstract Sizes MeasureChildren(Axis axis);

    /// <summary>The active children that the group arranges, in order.</summary>
    protected IReadOnlyList<LayoutRect> Placed => _placed;

    public void Measure(Axis axis)
    {
        CollectPlaced();
        (axis == Axis.Horizontal ? ref _width : ref _height) = MeasureChildren(axis);
    }

    protected float PaddingAlong(Axis axis) =>
        axis == Axis.Horizontal ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;

    /// <summary>Returns the distance from the left or top edge to content of that size.</summary>
    protected float StartOf(Axis axis, float content)
    {
        var spare = LayoutRect.Along(Rect.Size, axis) - content - PaddingAlong(axis);
        return (axis == Axis.Horizontal ? _padding.Left : _padding.Top) + spare * _align.Share(axis);
    }

    protected override void OnEnabled() => this.TouchLayout();

    protected override void OnDisabled()
    {
        this.TouchLayout();
        // Without the group, each child is the root of its own layout.
        for (var i = 0; i < _placed.Count; i++) World.Layout.Touch(_placed[i]);
    }

    private void CollectPlaced()
    {
        _placed.Clear();
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (children[i].Transform is not LayoutRect child || !LayoutSystem.IsPartOfLayout(child)) continue;
            child.Unstretch();
            _placed.Add(child);
        }
    }

    protected readonly record struct Sizes(float Min, float Preferred, float Flexible);
}
