namespace Vantorial.Engine;

/// <summary>
/// Updates layout rectangles once per frame. A changed rectangle is marked with <see cref="Touch"/>; the topmost group
/// above it is then laid out again: first all widths, then all heights. Unchanged rectangles cost nothing.
/// </summary>
public sealed class LayoutSystem(World world)
{
    /// <summary>
    /// Layouts that depend on each other usually settle in two or three rounds. More rounds indicate components with
    /// conflicting sizes.
    /// </summary>
    private const int MaxRounds = 10;

    private readonly List<LayoutRect> _pages = [];
    private List<LayoutRect> _waiting = [];
    private List<LayoutRect> _current = [];
    private LayoutRect? _unstable;
    private int _depth;
    private (int, int) _screen;

    internal World World { get; } = world;

    /// <summary>The rectangles that follow the size of the screen.</summary>
    internal IReadOnlyList<LayoutRect> Pages => _pages;

    /// <summary>Marks a rectangle whose size, children or activity changed. Its root group is laid out again.</summary>
    public void Touch(Transform place)
    {
        if (place is not LayoutRect rect || rect.IsDestroyed) return;
        var root = RootOf(rect);
        root.LayoutIsStale = true;
        if (root.AwaitsLayout || !Carries<ILayoutController>(root)) return;
        root.AwaitsLayout = true;
        _waiting.Add(root);
    }

    /// <summary>Lays out everything that changed since the last call.</summary>
    public void Settle()
    {
        SizePages();
        for (var round = 0; _waiting.Count > 0; round++)
        {
            (_waiting, _current) = (_current, _waiting);
            if (round == MaxRounds && _unstable != _current[0])
            {
                _unstable = _current[0];
                World.Log.Warning($"the layout of \"{_unstable.Object.Path}\" doesn't settle: the sizes of its components depend on each other");
            }
            for (var i = 0; i < _current.Count; i++)
            {
                var root = _current[i];
                root.AwaitsLayout = false;
                // Inactive trees wait until they are shown or measured.
                if (round < MaxRounds && !root.IsDestroyed && root.LayoutIsStale && root.Object.ActiveInTree) LayOut(root);
            }
            _current.Clear();
        }
    }

    /// <summary>Lays out the tree immediately, even if it is inactive or was never drawn. Use it to measure a row that is not shown.</summary>
    public void Rebuild(LayoutRect root)
    {
        RebuildTree(root, covered: false);
        for (var round = 0; round < MaxRounds; round++)
        {
            var found = false;
            for (var i = 0; i < _waiting.Count; i++)
            {
                var touched = _waiting[i];
                if (!touched.LayoutIsStale || touched.IsDestroyed || !IsWithin(touched, root)) continue;
                found = true;
                LayOut(touched);
            }
            if (!found) return;
        }
    }

    /// <summary>
    /// Returns the size that the elements of the rectangle ask for, and the element that decided. Updates the layout
    /// first if necessary.
    /// </summary>
    public float GetSize(LayoutRect rect, LayoutSize size, Axis axis, float otherwise, out ILayoutElement? decider)
    {
        Refresh(rect);
        return Read(rect, size, axis, otherwise, out decider);
    }

    /// <summary>Returns the preferred size, or the minimum size if that is larger.</summary>
    public float GetPreferredSize(LayoutRect rect, Axis axis)
    {
        Refresh(rect);
        return ReadPreferred(rect, axis);
    }

    /// <summary>Updates the layout of the rectangle's tree, if it changed.</summary>
    internal void Refresh(LayoutRect rect)
    {
        if (_depth > 0) return;
        var root = RootOf(rect);
        if (root.LayoutIsStale || !root.Object.ActiveInTree) Rebuild(root);
    }

    /// <summary>Keeps the rectangle at the size of the screen.</summary>
    internal void AddPage(LayoutRect page)
    {
        if (page.Object.Parent?.Transform is LayoutRect) return;
        // Otherwise closed screens would stay in memory until the window is resized.
        _pages.RemoveAll(static page => page.IsDestroyed);
        _pages.Add(page);
        page.SizeDelta = World.Screen.CanvasSize;
    }

    /// <summary>Handles a rectangle that was resized with its parent. It needs a new layout only if no group above controls it.</summary>
    internal void TouchFollower(LayoutRect rect)
    {
        if (GroupAbove(rect) is null) Touch(rect);
    }

    internal void TouchAbove(LayoutRect rect)
    {
        if (GroupAbove(rect) is { } above) Touch(above);
    }

    /// <summary>Like <see cref="GetSize"/>, for use during a layout: returns the sizes measured in this pass.</summary>
    internal static float Read(LayoutRect rect, LayoutSize size, Axis axis, float otherwise, out ILayoutElement? decider)
    {
        decider = null;
        var priority = int.MinValue;
        var best = otherwise;
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !IsOn(components[i])) continue;
            if (decider is not null && element.LayoutPriority < priority) continue;
            var requested = size switch
            {
                LayoutSize.Min => element.MinSize(axis),
                LayoutSize.Preferred => element.PreferredSize(axis),
                _ => element.FlexibleSize(axis),
            };
            if (requested < 0 || (decider is not null && element.LayoutPriority == priority && requested <= best)) continue;
            (decider, priority, best) = (element, element.LayoutPriority, requested);
        }
        return best;
    }

    internal static float ReadPreferred(LayoutRect rect, Axis axis) => Math.Max(
        Read(rect, LayoutSize.Preferred, axis, 0, out _),
        Read(rect, LayoutSize.Min, axis, 0, out _));

    /// <summary>Whether a parent group arranges the rectangle.</summary>
    internal static bool IsPartOfLayout(LayoutRect child)
    {
        if (child.IsDestroyed || !child.Object.Active) return false;
        var components = child.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutIgnorer { IgnoresLayout: true } && IsOn(components[i])) return false;
        return true;
    }

    internal static bool IsSizedFromAbove(LayoutRect rect, Axis axis)
    {
        if (rect.Object.Parent is not { } parent || !IsPartOfLayout(rect)) return false;
        var components = parent.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutGroup group && IsOn(components[i]) && group.ControlsSize(rect, axis)) return true;
        return false;
    }

    private void SizePages()
    {
        if (_screen == (World.Screen.Width, World.Screen.Height)) return;
        _screen = (World.Screen.Width, World.Screen.Height);
        _pages.RemoveAll(static page => page.IsDestroyed);
        foreach (var page in _pages) page.SizeDelta = World.Screen.CanvasSize;
    }

    private void RebuildTree(LayoutRect rect, bool covered)
    {
        var takesPart = Carries<ILayoutElement>(rect) || Carries<ILayoutController>(rect);
        if (!covered) LayOut(rect);
        var children = rect.Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is LayoutRect child && IsThere(child)) RebuildTree(child, takesPart);
    }

    private void LayOut(LayoutRect root)
    {
        root.LayoutIsStale = false;
        _depth++;
        Measure(root, Axis.Horizontal);
        Arrange(root, Axis.Horizontal);
        Measure(root, Axis.Vertical);
        Arrange(root, Axis.Vertical);
        _depth--;
    }

    /// <summary>Children first.</summary>
    private void Measure(LayoutRect rect, Axis axis)
    {
        if (!Carries<ILayoutElement>(rect) && !Carries<ILayoutController>(rect)) return;
        var children = rect.Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is LayoutRect child && IsThere(child)) Measure(child, axis);
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutElement element || !IsOn(components[i])) continue;
            try { element.Measure(axis); }
            catch (Exception error) { World.Report(error, components[i]); }
        }
    }

    /// <summary>Parents first. Components that resize their own rectangle run before those that arrange its children.</summary>
    private void Arrange(LayoutRect rect, Axis axis)
    {
        if (!Carries<ILayoutElement>(rect) && !Carries<ILayoutController>(rect)) return;
        ArrangeOwn(rect, axis, selfSizing: true);
        ArrangeOwn(rect, axis, selfSizing: false);
        var children = rect.Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is LayoutRect child && IsThere(child)) Arrange(child, axis);
    }

    private void ArrangeOwn(LayoutRect rect, Axis axis, bool selfSizing)
    {
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ILayoutController controller || !IsOn(components[i])) continue;
            if (controller is ILayoutSelfController != selfSizing) continue;
            try { controller.Arrange(axis); }
            catch (Exception error) { World.Report(error, components[i]); }
        }
    }

    /// <summary>Returns the topmost of the consecutive groups above the rectangle, or the rectangle itself.</summary>
    private static LayoutRect RootOf(LayoutRect rect)
    {
        while (GroupAbove(rect) is { } above) rect = above;
        return rect;
    }

    private static LayoutRect? GroupAbove(LayoutRect rect) =>
        rect.Object.Parent?.Transform is LayoutRect above && Carries<ILayoutGroup>(above) ? above : null;

    private static bool Carries<T>(LayoutRect rect) where T : class
    {
        var components = rect.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T && IsOn(components[i])) return true;
        return false;
    }

    /// <summary>Ignores whether the object is active, since inactive trees can be laid out too.</summary>
    private static bool IsOn(Component component) => component.Enabled && !component.IsDestroyed;

    private static bool IsThere(LayoutRect child) => !child.IsDestroyed && child.Object.Active;

    private static bool IsWithin(LayoutRect rect, LayoutRect root)
    {
        for (var current = rect.Object; current is not null; current = current.Parent)
            if (current == root.Object) return true;
        return false;
    }
}
