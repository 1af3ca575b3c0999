using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A layout group that doesn't arrange its children, but is notified of their changes.</summary>
public abstract class FirstEnabledLayout : Component, ILayoutElement, ILayoutGroup, IChildrenChanged
{
    private Vector2 _min, _preferred, _flexible;

    [Set] public List<SceneObject> LayoutElements { get; set; } = [];

    /// <summary>The element that determined the last size.</summary>
    public SceneObject? LastUsedElement { get; private set; }

    public abstract int LayoutPriority { get; }

    public float MinSize(Axis axis) => Along(_min, axis);
    public float PreferredSize(Axis axis) => Along(_preferred, axis);
    public float FlexibleSize(Axis axis) => Along(_flexible, axis);

    public void Measure(Axis axis)
    {
        // The height comes from the same element as the width.
        if (axis == Axis.Horizontal)
            LastUsedElement = LayoutElements.Find(static element => element.IsAlive() && element.ActiveInTree && element.Transform is LayoutRect);
        var (min, preferred, flexible) = (0f, 0f, 0f);
        if (LastUsedElement.Live() is { } used)
        {
            min = World.Layout.GetSize(used.Rect, LayoutSize.Min, axis, 0, out _);
            preferred = World.Layout.GetPreferredSize(used.Rect, axis);
            flexible = World.Layout.GetSize(used.Rect, LayoutSize.Flexible, axis, 0, out _);
        }
        if (axis == Axis.Horizontal) (_min.X, _preferred.X, _flexible.X) = (min, preferred, flexible);
        else (_min.Y, _preferred.Y, _flexible.Y) = (min, preferred, flexible);
    }

    void ILayoutController.Arrange(Axis axis) { }

    void IChildrenChanged.ChildrenChanged() => this.TouchLayout();

    protected override void OnEnabled() => this.TouchLayout();
    protected override void OnDisabled() => this.TouchLayout();

    private static float Along(Vector2 size, Axis axis) => axis == Axis.Horizontal ? size.X : size.Y;
}
