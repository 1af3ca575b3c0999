using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// A window onto content that is larger than it: dragged, thrown, turned by the wheel or moved by code. Positions are
/// 0 to 1, from the left and from the bottom: 1 is the top. Nothing below it can be touched outside of the window.
/// </summary>
public class ScrollView : Component, ILateUpdate, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IDragChooser, IScroll, ITouchTarget, IRaycastFilter
{
    private const float UnitsPerNotch = 40;

    /// <summary>Slower than this, in units per second, the content comes to rest.</summary>
    private const float SlowestSpeed = 1;

    private const float Close = 0.01f;

    private Vector2 _velocity, _dragFrom, _contentFrom, _draggedTo, _lastPlace;
    private Vector2 _restingPosition = Vector2.UnitY;
    private Vector2? _told;
    private bool _dragging;

    /// <summary>What is moved: a child of the viewport.</summary>
    [Set] public required LayoutRect Content { get; set; }

    /// <summary>The window, if it is not this object's own rectangle.</summary>
    [Set] public LayoutRect? Viewport { get; set; }

    /// <summary>Whether it can be dragged between its rows too, where nothing is drawn.</summary>
    [Set] public bool Touchable { get; set; } = true;

    [Set] public bool Horizontal { get; set; }
    [Set] public bool Vertical { get; set; } = true;
    [Set] public ScrollLimit Limit { get; set; }

    /// <summary>Seconds in which an overstretched content springs back, roughly.</summary>
    [Set] public float Elasticity { get; set; } = 0.1f;

    /// <summary>The content glides on when it is let go.</summary>
    [Set] public bool Inertia { get; set; } = true;

    /// <summary>What is left of the speed after a second of gliding.</summary>
    [Set] public float Deceleration { get; set; } = 0.135f;

    /// <summary>Hears of the new position, once a frame and only if it changed.</summary>
    public event Action<Vector2>? PositionChanged;

    /// <summary>Units per second.</summary>
    public Vector2 Velocity { get => _velocity; set => _velocity = value; }

    public Vector2 NormalizedPosition
    {
        get => new(HorizontalNormalizedPosition, VerticalNormalizedPosition);
        set => (HorizontalNormalizedPosition, VerticalNormalizedPosition) = (value.X, value.Y);
    }

    public float HorizontalNormalizedPosition { get => GetPosition(Axis.Horizontal); set => SetPosition(Axis.Horizontal, value); }
    public float VerticalNormalizedPosition { get => GetPosition(Axis.Vertical); set => SetPosition(Axis.Vertical, value); }

    private LayoutRect View => Viewport.Live() ?? Rect;

    public void StopMovement() => _velocity = Vector2.Zero;

    public virtual void OnInitializePotentialDrag(PointerEvent pointer) => StopMovement();

    /// <summary>A drag across the view's own direction is left to whoever is above it.</summary>
    public virtual bool TakesDrag(PointerEvent pointer) =>
        MathF.Abs(pointer.Delta.X) > MathF.Abs(pointer.Delta.Y) ? Horizontal : Vertical;

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        if (World.Pointer.ToLocal(View, pointer.Position) is not { } at) return;
        _dragging = true;
        _dragFrom = at;
        _contentFrom = _draggedTo = Content.AnchoredPosition;
        StopMovement();
    }

    public virtual void OnDrag(PointerEvent pointer)
    {
        if (!_dragging || World.Pointer.ToLocal(View, pointer.Position) is not { } at) return;
        // Somebody else may have moved the content since: a table that loads rows, a pager that changes pages.
        // That is no speed of the finger's.
        var moved = Content.AnchoredPosition - _draggedTo;
        _contentFrom += moved;
        _lastPlace += moved;
        var place = _contentFrom + at - _dragFrom;
        var wayBack = WayBack(place - Content.AnchoredPosition);
        place += wayBack;
        if (Limit == ScrollLimit.Elastic) place -= new Vector2(Stretch(wayBack.X, View.Width), Stretch(wayBack.Y, View.Height));
        MoveContent(place);
        _draggedTo = Content.AnchoredPosition;
    }

    public virtual void OnEndDrag(PointerEvent pointer) => _dragging = false;

    /// <summary>A page scrolls on although there is a strip of pictures under the pointer.</summary>
    public virtual bool TakesScroll(PointerEvent pointer) => pointer.ScrollDelta.Y != 0 ? Vertical : Horizontal;

    public virtual void OnScroll(PointerEvent pointer)
    {
        var notches = pointer.ScrollDelta;
        // A plain wheel turns one way only; it moves a horizontal view too.
        if (!Vertical && notches.X == 0) notches.X = -notches.Y;
        StopMovement();
        var place = Content.AnchoredPosition - notches * UnitsPerNotch;
        MoveContent(place + WayBack(place - Content.AnchoredPosition));
    }

    bool IRaycastFilter.IsRaycastLocationValid(Vector2 screenPoint) =>
        World.Pointer.ToLocal(Rect, screenPoint) is { } at && Rect.Box.Contains(at);

    public virtual void LateUpdate()
    {
        if (!Content.IsAlive()) return;
        var seconds = Clock.UnscaledDelta;
        if (seconds > 0)
        {
            if (_dragging) FollowFinger(seconds);
            else Glide(seconds);
        }
        _lastPlace = Content.AnchoredPosition;
        Tell();
    }

    protected override void OnDisabled()
    {
        _dragging = false;
        StopMovement();
    }

    private void FollowFinger(float seconds)
    {
        var speed = (Content.AnchoredPosition - _lastPlace) / seconds;
        _velocity = Inertia ? Vector2.Lerp(_velocity, speed, Math.Min(1, seconds * 10)) : Vector2.Zero;
    }

    private void Glide(float seconds)
    {
        var wayBack = WayBack(Vector2.Zero);
        if (wayBack == Vector2.Zero && _velocity == Vector2.Zero) return;
        var place = Content.AnchoredPosition;
        (place.X, _velocity.X) = Glide(place.X, wayBack.X, _velocity.X, seconds);
        (place.Y, _velocity.Y) = Glide(place.Y, wayBack.Y, _velocity.Y, seconds);
        if (Limit == ScrollLimit.Hard) place += WayBack(place - Content.AnchoredPosition);
        MoveContent(place);
    }

    private (float Place, float Velocity) Glide(float place, float wayBack, float velocity, float seconds)
    {
        if (wayBack == 0 || Limit != ScrollLimit.Elastic)
        {
            velocity *= MathF.Pow(Deceleration, seconds);
            if (!Inertia || MathF.Abs(velocity) < SlowestSpeed) velocity = 0;
            return (place + velocity * seconds, velocity);
        }
        // A spring that is damped just enough not to swing.
        var stiffness = 2 / Math.Max(Elasticity, 0.001f);
        var pull = (velocity - stiffness * wayBack) * seconds;
        var decay = MathF.Exp(-stiffness * seconds);
        velocity = (velocity - stiffness * pull) * decay;
        var left = (pull - wayBack) * decay;
        return MathF.Abs(left) < Close ? (place + wayBack, 0) : (place + wayBack + left, velocity);
    }

    private void Tell()
    {
        var position = NormalizedPosition;
        if (_told is { } told && Vector2.DistanceSquared(told, position) < 1e-10f) return;
        var isFirst = _told is null;
        _told = position;
        if (!isFirst) PositionChanged?.Invoke(position);
    }

    private void MoveContent(Vector2 place)
    {
        if (!Horizontal) place.X = Content.AnchoredPosition.X;
        if (!Vertical) place.Y = Content.AnchoredPosition.Y;
        Content.AnchoredPosition = place;
    }

    private float GetPosition(Axis axis)
    {
        World.Layout.Refresh(Content);
        var (view, content) = (Extent.OfBox(View.Box, axis), ContentExtent(axis));
        var hidden = content.Size - view.Size;
        return hidden < Close ? LayoutRect.Along(_restingPosition, axis) : (view.Min - content.Min) / hidden;
    }

    private void SetPosition(Axis axis, float position)
    {
        World.Layout.Refresh(Content);
        // While there is nothing to scroll, every position is the right one, and is read back as it was written.
        _restingPosition = LayoutRect.With(_restingPosition, axis, position);
        var (view, content) = (Extent.OfBox(View.Box, axis), ContentExtent(axis));
        var move = view.Min - position * (content.Size - view.Size) - content.Min;
        var place = Content.AnchoredPosition;
        Content.AnchoredPosition = LayoutRect.With(place, axis, LayoutRect.Along(place, axis) + move);
        _velocity = LayoutRect.With(_velocity, axis, 0);
    }

    /// <summary>How far the content would have to go back if it were moved by this much.</summary>
    private Vector2 WayBack(Vector2 move) => Limit == ScrollLimit.None
        ? Vector2.Zero
        : new(Horizontal ? WayBack(Axis.Horizontal, move.X) : 0, Vertical ? WayBack(Axis.Vertical, move.Y) : 0);

    private float WayBack(Axis axis, float move)
    {
        var (view, content) = (Extent.OfBox(View.Box, axis), ContentExtent(axis));
        var (min, max) = (content.Min + move, content.Max + move);
        var way = min > view.Min ? view.Min - min : max < view.Max ? view.Max - max : 0;
        return MathF.Abs(way) < Close ? 0 : way;
    }

    /// <summary>
    /// From where to where the content reaches in the viewport's space. One that is smaller than the window counts as
    /// large as that, so that it rests at the side on which its pivot is.
    /// </summary>
    private Extent ContentExtent(Axis axis)
    {
        var scale = axis == Axis.Horizontal ? Content.LocalScale.X : Content.LocalScale.Y;
        var place = axis == Axis.Horizontal ? Content.LocalPosition.X : Content.LocalPosition.Y;
        var own = Extent.OfBox(Content.Box, axis);
        var (min, max) = (place + own.Min * scale, place + own.Max * scale);
        var missing = Math.Max(0, LayoutRect.Along(View.Size, axis) - (max - min));
        var pivot = LayoutRect.Along(Content.Pivot, axis);
        return new(min - missing * pivot, max + missing * (1 - pivot));
    }

    /// <summary>The further it is pulled, the less it gives way; never by more than the window's size.</summary>
    private static float Stretch(float wayBack, float view) =>
        view <= 0 ? 0 : MathF.CopySign((1 - 1 / (MathF.Abs(wayBack) * 0.55f / view + 1)) * view, wayBack);

    private readonly record struct Extent(float Min, float Max)
    {
        public float Size => Max - Min;

        public static Extent OfBox(in Box box, Axis axis) =>
            axis == Axis.Horizontal ? new(box.Left, box.Right) : new(box.Bottom, box.Top);
    }
}
