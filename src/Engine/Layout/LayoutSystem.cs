namespace Vantorial.Engine;

/// <summary>
/// Keeps layout rectangles in order. Whoever changes touches its rectangle; the topmost group above it is then laid
/// out again, once a frame: first all widths, from the children up and from the parents down, then all heights.
/// Rectangles that nobody touches cost nothing.
/// </summary>
public sealed class LayoutSystem(World world)
{
    /// <summary>Trees that touch each other settle within two or three; more means that two components disagree.</summary>
    private const int MostRounds = 10;

    private readonly List<LayoutRect> _pages = [];
    private List<LayoutRect> _waiting = [];
    private List<LayoutRect> _served = [];
    private LayoutRect? _restless;
    private int _depth;
    private (int, int) _screen;

    internal World World { get; } = world;

    /// <summary>The rectangles that have the size of the screen.</summary>
    internal IReadOnlyList<LayoutRect> Pages => _pages;

    /// <summary>
    /// Something about this place changed that groups above it may care for: a size that it asks for, its children,
    /// whether it is there at all.
    /// </summary>
    public void Touch(Transform place)
    {
        if (place is not LayoutRect rect || rect.Gone) return;
        var root = RootOf(rect);
        root.LayoutIsStale = true;
        if (root.AwaitsLayout || !Carries<ILayoutController>(root)) return;
        root.AwaitsLayout = true;
        _waiting.Add(root);
    }

    /// <summary>Lays out everything that was touched since the last time.</summary>
    public void Settle()
    {
        SizePages();
        for (var round = 0; _waiting.Count > 0; round++)
        {
            (_waiting, _served) = (_served, _waiting);
            if (round == MostRounds && _restless != _served[0])
            {
                _restless = _served[0];
                World.Log.Warning($"the layout of \"{_restless.Object.Path}\" finds no rest: its components ask for each other's sizes");
            }
            for (var i = 0; i < _served.Count; i++)
            {
                var root = _served[i];
                root.AwaitsLayout = false;
                // One that is not active waits until somebody shows or measures it.
                if (round < MostRounds && !root.Gone && root.LayoutIsStale && root.Object.ActiveInTree) LayOut(root);
            }
            _served.Clear();
        }
    }

    /// <summary>
    /// Lays out this tree now, whether or not it is on the screen, active or was ever drawn: a row can be filled,
    /// measured and thrown away.
    /// </summary>
    public void Rebuild(LayoutRect root)
    {
        RebuildTree(root, covered: false);
        for (var round = 0; round < MostRounds; round++)
        {
            var found = false;
            for (var i = 0; i < _waiting.Count; i++)
            {
                var touched = _waiting[i];
                if (!touched.LayoutIsStale || touched.Gone || !IsWithin(touched, root)) continue;
                found = true;
                LayOut(touched);
            }
            if (!found) return;
        }
    }

    /// <summary>
    /// What the elements of that rectangle ask for, and which of them decided. True at any moment: a tree that changed
    /// is laid out first.
    /// </summary>
    public float Ask(LayoutRect rect, LayoutSize size, Axis axis, float otherwise, out ILayoutElement? decider)
    {
        Refresh(rect);
        return Read(rect, size, axis, otherwise, out decider);
    }

    /// <summary>The preferred size, or the minimum if that is larger.</summary>
    public float AskPreferred(LayoutRect rect, Axis axis)
    {
        Refresh(rect);
        return ReadPreferred(rect, axis);
    }

    /// <summary>Brings the tree of that rectangle up to date, if anything changed in there.</summary>
    internal void Refresh(LayoutRect rect)
    {
        if (_depth > 0) return;
        var root = RootOf(rect);
        if (root.LayoutIsStale || !root.Object.ActiveInTree) Rebuild(root);
    }

    /// <summary>The page has the size of the screen from now on.</summary>
    internal void AddPage(LayoutRect page)
    {
        if (page.Object.Parent?.Transform is LayoutRect) return;
        _pages.Add(page);
        page.SizeDelta = World.Screen.CanvasSize;
    }

    /// <summary>Its parent took it along to another size, and is laid out itself if it is a group.</summary>
    internal void TouchFollower(LayoutRect rect)
    {
        if (GroupAbove(rect) is null) Touch(rect);
    }

    internal void TouchAbove(LayoutRect rect)
    {
        if (GroupAbove(rect) is { } above) Touch(above);
    }

    /// <summary>For use while a tree is laid out: what its elements said in this pass.</summary>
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
            var asked = size switch
            {
                LayoutSize.Min => element.MinSize(axis),
                LayoutSize.Preferred => element.PreferredSize(axis),
                _ => element.FlexibleSize(axis),
            };
            if (asked < 0 || (decider is not null && element.LayoutPriority == priority && asked <= best)) continue;
            (decider, priority, best) = (element, element.LayoutPriority, asked);
        }
        return best;
    }

    internal static float ReadPreferred(LayoutRect rect, Axis axis) => Math.Max(
        Read(rect, LayoutSize.Preferred, axis, 0, out _),
        Read(rect, LayoutSize.Min, axis, 0, out _));

    /// <summary>Whether groups place it: active, wherever it lies and however small it is drawn.</summary>
    internal static bool TakesPart(LayoutRect child)
    {
        if (child.Gone || !child.Object.Active) return false;
        var components = child.Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutIgnorer { IgnoresLayout: true } && IsOn(components[i])) return false;
        return true;
    }

    internal static bool IsSizedFromAbove(LayoutRect rect, Axis axis)
    {
        if (rect.Object.Parent is not { } parent || !TakesPart(rect)) return false;
        var components = parent.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ILayoutGroup group && IsOn(components[i]) && group.ControlsSize(rect, axis)) return true;
        return false;
    }

    private void SizePages()
    {
        if (_screen == (World.Screen.Width, World.Screen.Height)) return;
        _screen = (World.Screen.Width, World.Screen.Height);
        _pages.RemoveAll(static page => page.Gone);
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

    /// <summary>From the children up.</summary>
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

    /// <summary>From the parents down; who sizes its own rectangle comes before who fills it.</summary>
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

    /// <summary>The topmost of the groups that follow each other upwards from here, or the rectangle itself.</summary>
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

    /// <summary>Its own switch alone: a tree below something inactive can be laid out too.</summary>
    private static bool IsOn(Component component) => component.Enabled && !component.Gone;

    private static bool IsThere(LayoutRect child) => !child.Gone && child.Object.Active;

    private static bool IsWithin(LayoutRect rect, LayoutRect root)
    {
        for (var at = rect.Object; at is not null; at = at.Parent)
            if (at == root.Object) return true;
        return false;
    }
}
