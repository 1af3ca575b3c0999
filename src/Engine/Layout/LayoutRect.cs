using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// A rectangle that is positioned relative to its parent. Anchors are fractions of the parent's rectangle (0 is left or
/// bottom, 1 is right or top); the pivot is the point of this rectangle that lies at its position, also as a fraction.
/// </summary>
public sealed class LayoutRect : Transform
{
    /// <summary>How often components may resize the rectangle in response to each other.</summary>
    private const int MostResponses = 10;

    private static readonly Vector2 Middle = new(0.5f, 0.5f);

    private int _responses;
    private bool _isUnstable;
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
            // The positions of the children are relative to the pivot.
            SettleChildren();
            Settle(Cause.Itself);
            World.Layout.Touch(this);
        }
    }

    /// <summary>The position of the pivot, relative to the anchors.</summary>
    [Set] public Vector2 AnchoredPosition { get => _anchoredPosition; set => Change(ref _anchoredPosition, value); }

    /// <summary>The difference between the rectangle's size and the distance between its anchors.</summary>
    [Set] public Vector2 SizeDelta { get => _sizeDelta; set => Change(ref _sizeDelta, value); }

    /// <summary>Determines how a parent group calculates the size.</summary>
    [Set] public SizeSource WidthSource { get; set; }
    [Set] public SizeSource HeightSource { get; set; }

    public Vector2 Size => _size;
    public float Width => _size.X;
    public float Height => _size.Y;

    /// <summary>The rectangle in local space, with its origin at the pivot.</summary>
    public Box Box => new(-_pivot.X * _size.X, -_pivot.Y * _size.Y, _size.X, _size.Y);

    /// <summary>The offset of the lower left corner from the lower left anchor.</summary>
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

    /// <summary>The offset of the upper right corner from the upper right anchor.</summary>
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

    /// <summary>Fills in the corners: lower left, upper left, upper right, lower right.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var box = Box;
        corners[0] = ToWorld(new(box.Left, box.Bottom, 0));
        corners[1] = ToWorld(new(box.Left, box.Top, 0));
        corners[2] = ToWorld(new(box.Right, box.Top, 0));
        corners[3] = ToWorld(new(box.Right, box.Bottom, 0));
    }

    /// <summary>Resizes the rectangle without changing its anchors.</summary>
    public void SetSize(Axis axis, float size) =>
        SizeDelta = With(_sizeDelta, axis, SizeDeltaFor(axis, size));

    /// <summary>Anchors the rectangle to one edge of its parent, with the given distance and size.</summary>
    public void SetInset(Edge edge, float inset, float size)
    {
        var axis = edge is Edge.Left or Edge.Right ? Axis.Horizontal : Axis.Vertical;
        var far = edge is Edge.Right or Edge.Top;
        var pivot = Along(_pivot, axis);
        AnchorToEdge(axis, far, far ? -inset - size * (1 - pivot) : inset + size * pivot, size);
        Settle(Cause.Itself);
    }

    /// <summary>Anchors the rectangle to all four edges of its parent, with the given margins.</summary>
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

    /// <summary>Whether something in this tree changed since its last layout.</summary>
    internal bool LayoutIsStale { get; set; } = true;

    /// <summary>Whether the rectangle is queued for the next layout.</summary>
    internal bool AwaitsLayout { get; set; }

    /// <summary>Positions the rectangle at a distance from the left or top edge, for layout groups. Does not trigger a new layout.</summary>
    internal void Place(Axis axis, float at, float size)
    {
        var far = axis == Axis.Vertical;
        AnchorToEdge(axis, far, far ? -at - size * (1 - _pivot.Y) : at + size * _pivot.X, size);
        Settle(Cause.Group);
    }

    /// <summary>
    /// Keeps the current size and anchors the rectangle to the upper left corner. A stretched child would change with
    /// its group and never reach a stable size.
    /// </summary>
    internal void Unstretch()
    {
        if (_anchorMin == _anchorMax) return;
        _anchorMin = _anchorMax = Vector2.UnitY;
        _sizeDelta = _size;
        OnMoved();
    }

    /// <summary>Resizes the rectangle during its own layout. Only a parent group is notified.</summary>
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

    /// <summary>Setting the position directly changes the anchored position. In a group, it stays only until the next layout.</summary>
    private protected override void OnMoved() =>
        _anchoredPosition = new Vector2(LocalPosition.X, LocalPosition.Y) - AnchorPoint;

    private Vector2 ParentSize => Object.Parent?.Transform is LayoutRect parent ? parent._size : Vector2.Zero;

    /// <summary>The position between the anchors to which <see cref="AnchoredPosition"/> is relative, in the parent's space.</summary>
    private Vector2 AnchorPoint => Object.Parent?.Transform is LayoutRect parent
        ? parent._size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot - parent._pivot)
        : Vector2.Zero;

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Settle(Cause.Itself);
    }

    private void AnchorToEdge(Axis axis, bool far, float position, float size)
    {
        _anchorMin = With(_anchorMin, axis, far ? 1 : 0);
        _anchorMax = With(_anchorMax, axis, far ? 1 : 0);
        _sizeDelta = With(_sizeDelta, axis, size);
        _anchoredPosition = With(_anchoredPosition, axis, position);
    }

    private float SizeDeltaFor(Axis axis, float size) =>
        size - Along(ParentSize, axis) * (Along(_anchorMax, axis) - Along(_anchorMin, axis));

    private enum Cause { Itself, Parent, Group, Fitter }

    /// <summary>Recalculates size and position, and those of the children after a resize.</summary>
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
        if (Object.IsAwake) NotifyOfResize();
    }

    /// <summary>Components that never agree about the size are reported once. From then on, their responses to each other are ignored.</summary>
    private void NotifyOfResize()
    {
        if (_responses > 0 && _isUnstable) return;
        if (_responses == MostResponses)
        {
            _isUnstable = true;
            World.Log.Error($"the components of \"{Object.Path}\" resize it endlessly, since each wants another size");
            return;
        }
        _responses++;
        Object.Notify<IRectChanged>(static listener => listener.RectChanged());
        _responses--;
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
