using Vantorial.Engine;

namespace QV;

/// <summary>Requests the largest size of several elements, so that alternating texts don't move the layout.</summary>
public sealed class CoalescedLayoutElement : Component, ILayoutElement, IParentChanged
{
    private bool _isAsking, _isReported;

    [Set] public List<SceneObject> Elements { get; set; } = [];

    int ILayoutElement.LayoutPriority => int.MaxValue;

    public void Measure(Axis axis)
    {
        if (!BeginAsking()) return;
        try
        {
            foreach (var item in Elements) ElementOf(item)?.Measure(axis);
        }
        finally { _isAsking = false; }
    }

    public float MinSize(Axis axis) => Largest(LayoutSize.Min, axis);
    public float PreferredSize(Axis axis) => Largest(LayoutSize.Preferred, axis);
    public float FlexibleSize(Axis axis) => Largest(LayoutSize.Flexible, axis);

    void IParentChanged.ParentChanged() => this.TouchLayout();

    protected override void OnEnabled() => this.TouchLayout();
    protected override void OnDisabled() => this.TouchLayout();

    private float Largest(LayoutSize size, Axis axis)
    {
        var largest = -1f;
        if (!BeginAsking()) return largest;
        try
        {
            foreach (var item in Elements)
            {
                if (ElementOf(item) is not { } element) continue;
                largest = MathF.Max(largest, size switch
                {
                    LayoutSize.Min => element.MinSize(axis),
                    LayoutSize.Preferred => element.PreferredSize(axis),
                    _ => element.FlexibleSize(axis),
                });
            }
        }
        finally { _isAsking = false; }
        return largest;
    }

    /// <returns>False if one of the elements asks this one in turn.</returns>
    private bool BeginAsking()
    {
        if (!_isAsking) return _isAsking = true;
        if (!_isReported) World.Log.Error($"the elements of \"{Object.Path}\" depend on its own size");
        _isReported = true;
        return false;
    }

    /// <summary>Excludes itself, which would cause an endless recursion.</summary>
    private ILayoutElement? ElementOf(SceneObject sceneObject) =>
        sceneObject.IsAlive() && sceneObject.Get<ILayoutElement>() is { } element && element != this ? element : null;
}
