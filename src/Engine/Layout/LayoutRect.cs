using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// A rectangle whose edges hold on to its parent's rectangle: anchors are parts of the parent (0 left or bottom,
/// 1 right or top), the pivot is the part of the rectangle itself that lies on its position.
/// </summary>
public sealed class LayoutRect : Transform
{
    private static readonly Vector2 Middle = new(0.5f, 0.5f);

    private Vector2 _anchorMin = Middle, _anchorMax = Middle, _pivot = Middle, _anchoredPosition, _sizeDelta, _size;

    [Set] public Vector2 AnchorMin { get => _anchorMin; set => Change(ref _anchorMin, value); }
    [Set] public Vector2 AnchorMax { get => _anchorMax; set => Change(ref _anchorMax, value); }

    /// <summary>May lie outside of 0 to 1.</summary>
    [Set]
    public Vector2 Pivot
    {
        get => _pivot;
        set
        {
            if (_pivot == value) return;
            _pivot = value;
            // What hangs on this rectangle has its place from the pivot.
            SettleChildren();
            Settle(Cause.Itself);
            World.Layout.Touch(this);
        }
    }

    /// <summary>Where the pivot lies, from its place between the anchors.</summary>
    [Set] public Vector2 AnchoredPosition { get => _anchoredPosition; set => Change(ref _anchoredPosition, value); }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    [Set] public Vector2 SizeDelta { get => _sizeDelta; set => Change(ref _sizeDelta, value); }

    /// <summary>Where a group above takes the size from.</summary>
    [Set] public SizeSource WidthSource { get; set; }
    [Set] public SizeSource HeightSource { get; set; }

    public Vector2 Size => _size;
    public float Width => _size.X;
    public float Height => _size.Y;

    /// <summary>The rectangle in the object's own space, whose origin is the pivot.</summary>
    public Box Box => new(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var change = value - OffsetMin;
            _sizeDelta -= change;
            _anchoredPosition += change * (Vector2.One - _pivot);
            Settle(Cause.Itself);
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => _anchoredPosition + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var change = value - OffsetMax;
            _sizeDelta += change;
            _anchoredPosition += change * _pivot;
            Settle(Cause.Itself);
        }
    }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var box = Box;
        corners[0] = ToWorld(new(box.Left, box.Bottom, 0));
        corners[1] = ToWorld(new(box.Left, box.Top, 0));
        corners[2] = ToWorld(new(box.Right, box.Top, 0));
        corners[3] = ToWorld(new(box.Right, box.Bottom, 0));
    }

    /// <summary>Gives the rectangle that size, whatever its anchors are.</summary>
    public void SetSize(Axis axis, float size) =>
        SizeDelta = With(_sizeDelta, axis, SizeDeltaFor(axis, size));

    /// <summary>Ties the rectangle to one edge of its parent, at that distance and of that size.</summary>
    public void SetInset(Edge edge, float inset, float size)
    {
        var axis = edge is Edge.Left or Edge.Right ? Axis.Horizontal : Axis.Vertical;
        var far = edge is Edge.Right or Edge.Top;
        var pivot = Along(_pivot, axis);
        Tie(axis, far, far ? -inset - size * (1 - pivot) : inset + size * pivot, size);
        Settle(Cause.Itself);
    }

    /// <summary>Anchored to all four edges of the parent, with these margins.</summary>
    public void Fill(Insets insets = default)
    {
        (_anchorMin, _anchorMax) = (Vector2.Zero, Vector2.One);
        var min = new Vector2(insets.Left, insets.Bottom);
        var max = new Vector2(-insets.Right, -insets.Top);
        _sizeDelta = max - min;
        _anchoredPosition = min + _sizeDelta * _pivot;
        Settle(Cause.Itself);
    }

    internal SizeSource SourceOf(Axis axis) => axis == Axis.Horizontal ? WidthSource : HeightSource;

    /// <summary>Something below changed since this tree was laid out last.</summary>
    internal bool LayoutIsStale { get; set; } = true;

    /// <summary>It waits for its turn in the next layout.</summary>
    internal bool AwaitsLayout { get; set; }

    /// <summary>For groups: at that distance from the left or the top edge. The group itself needs not hear of it.</summary>
    internal void Place(Axis axis, float at, float size)
    {
        var far = axis == Axis.Vertical;
        Tie(axis, far, far ? -at - size * (1 - _pivot.Y) : at + size * _pivot.X, size);
        Settle(Cause.Group);
    }

    /// <summary>From now on it keeps its size and hangs on the upper left corner: a child that grew with its group would never settle.</summary>
    internal void Unstretch()
    {
        if (_anchorMin == _anchorMax) return;
        _anchorMin = _anchorMax = Vector2.UnitY;
        _sizeDelta = _size;
        OnMoved();
    }

    /// <summary>For components that size their own rectangle while it is laid out: only a group above has to hear of it.</summary>
    internal void FitSize(Axis axis, float size)
    {
        _sizeDelta = With(_sizeDelta, axis, SizeDeltaFor(axis, size));
        Settle(Cause.Fitter);
    }

    internal override void ParentChanged()
    {
        base.ParentChanged();
        Settle(Cause.Parent);
        World.Layout.Touch(this);
    }

    /// <summary>A position set directly moves the anchored one along. A group leaves the child there until it is laid out again.</summary>
    private protected override void OnMoved() =>
        _anchoredPosition = new Vector2(LocalPosition.X, LocalPosition.Y) - AnchorPoint;

    private Vector2 ParentSize => Object.Parent?.Transform is LayoutRect parent ? parent._size : Vector2.Zero;

    /// <summary>The place between the anchors on which the pivot rests, in the parent's space.</summary>
    private Vector2 AnchorPoint => Object.Parent?.Transform is LayoutRect parent
        ? parent._size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot)
        : Vector2.Zero;

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Settle(Cause.Itself);
    }

    private void Tie(Axis axis, bool far, float position, float size)
    {
        _anchorMin = With(_anchorMin, axis, far ? 1 : 0);
        _anchorMax = With(_anchorMax, axis, far ? 1 : 0);
        _sizeDelta = With(_sizeDelta, axis, size);
        _anchoredPosition = With(_anchoredPosition, axis, position);
    }

    private float SizeDeltaFor(Axis axis, float size) =>
        size - Along(ParentSize, axis) * (Along(_anchorMax, axis) - Along(_anchorMin, axis));

    private enum Cause { Itself, Parent, Group, Fitter }

    /// <summary>Works out size and position; what hangs on this rectangle follows when it was resized.</summary>
    private void Settle(Cause cause)
    {
        var size = ParentSize * (_anchorMax - _anchorMin) + _sizeDelta;
        var resized = size != _size;
        _size = size;
        SetPositionByLayout(new(AnchorPoint + _anchoredPosition, LocalPosition.Z));
        if (!resized) return;
        SettleChildren();
        switch (cause)
        {
            case Cause.Itself: World.Layout.Touch(this); break;
            case Cause.Parent: World.Layout.TouchFollower(this); break;
            case Cause.Fitter: World.Layout.TouchAbove(this); break;
        }
        if (Object.IsAwake) Object.Tell<IRectChanged>(static listener => listener.RectChanged());
    }

    private void SettleChildren()
    {
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++)
            if (children[i].Transform is LayoutRect child) child.Settle(Cause.Parent);
    }

    internal static float Along(Vector2 vector, Axis axis) => axis == Axis.Horizontal ? vector.X : vector.Y;

    internal static Vector2 With(Vector2 vector, Axis axis, float value) =>
        axis == Axis.Horizontal ? vector with { X = value } : vector with { Y = value };
}
