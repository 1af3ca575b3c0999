using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// An endless strip that repeats its items in both directions. Only items near the parent's rectangle have objects.
/// </summary>
public sealed class CircularLayoutView : Component, ILateUpdate
{
    private readonly List<Slot> _slots = [];
    private readonly Dictionary<int, (int Page, int Index)> _layoutInfo = [];
    private readonly HashSet<(int Page, int Index)> _filled = [];
    private readonly List<SceneObject> _leaving = [];
    private Weak<ICircularLayoutDataSource> _source;
    private bool _follows;
    private float _length;
    private (float Start, float End) _lastWindow;

    /// <summary>Whether the strip is vertical instead of horizontal.</summary>
    [Set] public bool Vertical { get; set; } = true;

    /// <summary>
    /// The margin around the parent's rectangle. Negative values create items before they are visible.
    /// </summary>
    [Set] public Insets Insets { get; set; } = new(-100, -100, -100, -100);

    /// <summary>
    /// Items are returned at twice this distance from the area in which they are created. Negative values are outside of it.
    /// </summary>
    [Set] public float RecycleDelta { get; set; } = -20;

    /// <summary>The scroll distance after which the strip is refilled.</summary>
    [Set] public float RefreshDelta { get; set; } = 10;

    public ICircularLayoutDataSource? Source { get => _source.Target; set => _source = new(value); }

    /// <summary>Requests all items again. Existing objects are returned first.</summary>
    public void Setup()
    {
        if (Source is not { } source) return;
        RecycleChildren(recycleAll: true);
        _slots.Clear();
        _length = 0;
        for (var i = 0; i < source.NumberOfItems(this); i++)
        {
            var size = source.SizeForItem(this, i);
            _slots.Add(new(_length, size));
            _length += Vertical ? size.Y : size.X;
        }
        if (_follows) FillChildren();
    }

    public void StartCircularLayout()
    {
        FillChildren();
        _lastWindow = Window;
        _follows = true;
    }

    /// <summary>Existing objects are kept.</summary>
    public void StopCircularLayout() => _follows = false;

    public void LateUpdate()
    {
        if (!_follows || Source is null) return;
        var window = Window;
        if (MathF.Abs(window.Start - _lastWindow.Start) < RefreshDelta && MathF.Abs(window.End - _lastWindow.End) < RefreshDelta) return;
        RecycleChildren(recycleAll: false);
        FillChildren();
        _lastWindow = window;
    }

    public void FillChildren()
    {
        // Items without a length would never fill the area.
        if (Source is not { } source || Object.Parent?.Transform is not LayoutRect || _length <= 0) return;
        _filled.Clear();
        foreach (var child in Object.Children)
            if (_layoutInfo.TryGetValue(child.Id, out var layout)) _filled.Add(layout);
        var (start, end) = Window;
        for (var page = (int)MathF.Floor(start / _length); page * _length < end; page++)
        {
            for (var index = 0; index < _slots.Count; index++)
            {
                var from = page * _length + _slots[index].Start;
                if (from >= end) return;
                if (from + LengthOf(index) > start && !_filled.Contains((page, index))) Show(source, page, index, from);
            }
        }
    }

    public void RecycleChildren(bool recycleAll)
    {
        if (Source is not { } source) return;
        var (start, end) = Window;
        (start, end) = (start + 2 * RecycleDelta, end - 2 * RecycleDelta);
        foreach (var child in Object.Children)
        {
            if (!_layoutInfo.TryGetValue(child.Id, out var layout)) continue;
            var from = layout.Page * _length + _slots[layout.Index].Start;
            if (recycleAll || from + LengthOf(layout.Index) < start || from > end) _leaving.Add(child);
        }
        foreach (var child in _leaving)
        {
            _layoutInfo.Remove(child.Id, out var layout);
            source.RecycleItem(this, layout.Index, child);
        }
        _leaving.Clear();
    }

    /// <summary>The range along the strip that needs items.</summary>
    private (float Start, float End) Window
    {
        get
        {
            var parent = Object.Parent?.Transform is LayoutRect above ? above.Size : Vector2.Zero;
            var start = (Vertical ? Insets.Top : Insets.Left) - Rect.GetInsetFromParentEdge(Vertical ? Edge.Top : Edge.Left);
            return (start, start + (Vertical ? parent.Y - Insets.Top - Insets.Bottom : parent.X - Insets.Left - Insets.Right));
        }
    }

    private float LengthOf(int index) => Vertical ? _slots[index].Size.Y : _slots[index].Size.X;

    private void Show(ICircularLayoutDataSource source, int page, int index, float at)
    {
        var item = source.Item(this, index);
        var size = _slots[index].Size;
        item.Rect.SetParentAndInsetAndSize(Object, Vertical ? 0 : at, Vertical ? at : 0, size.X, size.Y);
        _layoutInfo[item.Id] = (page, index);
    }

    private readonly record struct Slot(float Start, Vector2 Size);
}
