using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Scrolls content that is larger than its viewport: by dragging, with inertia, by the mouse wheel, or from code.
/// Positions are from 0 to 1, from the left and from the bottom, so 1 is the top. Content outside of the viewport can't
/// be touched.
/// </summary>
public class ScrollView : Component, ILateUpdate, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IDragChooser, IScroll, ITouchTarget, IRaycastFilter
{
    private const float UnitsPerNotch = 40;

    /// <summary>The speed in units per second below which the content stops.</summary>
    private const float SlowestSpeed = 1;

    /// <summary>The speed in units per second above which a finger only stops the content, and presses nothing there.</summary>
    private const float FastestToPress = 50;

    private const float Close = 0.01f;

    private Vector2 _velocity, _dragFrom, _contentFrom, _draggedTo, _lastPlace;
    private Vector2 _restingPosition = Vector2.UnitY;
    private Vector2? _reportedPosition;
    private bool _dragging;

    /// <summary>The object that moves, a child of the viewport.</summary>
    [Set] public required LayoutRect Content { get; set; }

    /// <summary>The visible area, if it is not this object's own rectangle.</summary>
    [Set] public LayoutRect? Viewport { get; set; }

    /// <summary>Whether a drag can also start where nothing is drawn.</summary>
    [Set] public bool Touchable { get; set; } = true;

    [Set] public bool Horizontal { get; set; }
    [Set] public bool Vertical { get; set; } = true;
    [Set] public ScrollLimit Limit { get; set; }

    /// <summary>The approximate time in seconds that overscrolled content takes to spring back.</summary>
    [Set] public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content keeps moving after it is released.</summary>
    [Set] public bool Inertia { get; set; } = true;

    /// <summary>The fraction of the speed that remains after one second of inertia.</summary>
    [Set] public float Deceleration { get; set; } = 0.135f;

    /// <summary>Raised at most once per frame, with the new position.</summary>
    public event Action<Vector2>? PositionChanged;

    /// <summary>In units per second.</summary>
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

    public virtual void OnInitializePotentialDrag(PointerEvent pointer)
    {
        // A touch on a row in a page stops the page, too.
        for (var view = this; view is not null; view = view.Object.Parent?.GetAbove<ScrollView>())
        {
            if (pointer.IsFinger && view._velocity.Length() > FastestToPress) pointer.CancelClick();
            view.StopMovement();
        }
    }

    /// <summary>Leaves drags in a direction that doesn't scroll to the views around this one.</summary>
    public virtual bool TakesDrag(PointerEvent pointer) => IsSideways(pointer.Delta) ? Horizontal : Vertical;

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
        // Other code may have moved the content since the last event, for example a table that loaded rows. That
        // movement must not count as the finger's speed.
        var moved = Content.AnchoredPosition - _draggedTo;
        _contentFrom += moved;
        _lastPlace += moved;
        var place = _contentFrom + at - _dragFrom;
        var correction = GetCorrection(place - Content.AnchoredPosition);
        place += correction;
        if (Limit == ScrollLimit.Elastic) place -= new Vector2(Stretch(correction.X, View.Width), Stretch(correction.Y, View.Height));
        MoveContent(place);
        _draggedTo = Content.AnchoredPosition;
    }

    public virtual void OnEndDrag(PointerEvent pointer) => _dragging = false;

    /// <summary>Leaves wheel events in a direction that doesn't scroll to the views around this one.</summary>
    public virtual bool TakesScroll(PointerEvent pointer) => IsSideways(pointer.ScrollDelta) ? Horizontal : Vertical;

    public virtual void OnScroll(PointerEvent pointer)
    {
        var notches = pointer.ScrollDelta;
        // A standard wheel has only a vertical axis; use it for horizontal views too.
        if (!Vertical && !IsSideways(notches)) notches.X = -notches.Y;
        StopMovement();
        var place = Content.AnchoredPosition - notches * UnitsPerNotch;
        MoveContent(place + GetCorrection(place - Content.AnchoredPosition));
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
        Notify();
    }

    protected override void OnDisabled()
    {
        _dragging = false;
        StopMovement();
    }

    private static bool IsSideways(Vector2 movement) => MathF.Abs(movement.X) > MathF.Abs(movement.Y);

    private void FollowFinger(float seconds)
    {
        var speed = (Content.AnchoredPosition - _lastPlace) / seconds;
        _velocity = Inertia ? Vector2.Lerp(_velocity, speed, Math.Min(1, seconds * 10)) : Vector2.Zero;
    }

    private void Glide(float seconds)
    {
        var correction = GetCorrection(Vector2.Zero);
        if (correction == Vector2.Zero && _velocity == Vector2.Zero) return;
        var place = Content.AnchoredPosition;
        (place.X, _velocity.X) = Glide(place.X, correction.X, _velocity.X, seconds);
        (place.Y, _velocity.Y) = Glide(place.Y, correction.Y, _velocity.Y, seconds);
        if (Limit == ScrollLimit.Hard)
        {
            correction = GetCorrection(place - Content.AnchoredPosition);
            place += correction;
            // The content stands still at its end.
            _velocity = new(correction.X == 0 ? _velocity.X : 0, correction.Y == 0 ? _velocity.Y : 0);
        }
        MoveContent(place);
    }

    private (float Place, float Velocity) Glide(float place, float correction, float velocity, float seconds)
    {
        if (correction == 0 || Limit != ScrollLimit.Elastic)
        {
            velocity *= MathF.Pow(Deceleration, seconds);
            if (!Inertia || MathF.Abs(velocity) < SlowestSpeed) velocity = 0;
            return (place + velocity * seconds, velocity);
        }
        // A critically damped spring.
        var stiffness = 2 / Math.Max(Elasticity, 0.001f);
        var pull = (velocity - stiffness * correction) * seconds;
        var decay = MathF.Exp(-stiffness * seconds);
        velocity = (velocity - stiffness * pull) * decay;
        var left = (pull - correction) * decay;
        return MathF.Abs(left) < Close ? (place + correction, 0) : (place + correction + left, velocity);
    }

    private void Notify()
    {
        var position = NormalizedPosition;
        if (_reportedPosition is { } reported && Vector2.DistanceSquared(reported, position) < 1e-10f) return;
        var isFirst = _reportedPosition is null;
        _reportedPosition = position;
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
        // If the content fits into the viewport, there is no real position to calculate, so the getter returns the last
        // value that was set.
        _restingPosition = LayoutRect.With(_restingPosition, axis, position);
        var (view, content) = (Extent.OfBox(View.Box, axis), ContentExtent(axis));
        var move = view.Min - position * (content.Size - view.Size) - content.Min;
        var place = Content.AnchoredPosition;
        Content.AnchoredPosition = LayoutRect.With(place, axis, LayoutRect.Along(place, axis) + move);
        _velocity = LayoutRect.With(_velocity, axis, 0);
    }

    /// <summary>Returns how far the content would be out of bounds after this movement, as the offset that corrects it.</summary>
    private Vector2 GetCorrection(Vector2 move) => Limit == ScrollLimit.None
        ? Vector2.Zero
        : new(Horizontal ? GetCorrection(Axis.Horizontal, move.X) : 0, Vertical ? GetCorrection(Axis.Vertical, move.Y) : 0);

    private float GetCorrection(Axis axis, float move)
    {
        var (view, content) = (Extent.OfBox(View.Box, axis), ContentExtent(axis));
        var (min, max) = (content.Min + move, content.Max + move);
        var distance = min > view.Min ? view.Min - min : max < view.Max ? view.Max - max : 0;
        return MathF.Abs(distance) < Close ? 0 : distance;
    }

    /// <summary>
    /// The range of the content in the viewport's space. Content smaller than the viewport counts as equally large, so
    /// that its pivot decides on which side it rests.
    /// </summary>
    private Extent ContentExtent(Axis axis)
    {
        var scale = axis == Axis.Horizontal ? Content.LocalScale.X : Content.LocalScale.Y;
        var place = axis == Axis.Horizontal ? Content.LocalPosition.X : Content.LocalPosition.Y;
        var content = Extent.OfBox(Content.Box, axis);
        var (min, max) = (place + content.Min * scale, place + content.Max * scale);
        var missing = Math.Max(0, LayoutRect.Along(View.Size, axis) - (max - min));
        var pivot = LayoutRect.Along(Content.Pivot, axis);
        return new(min - missing * pivot, max + missing * (1 - pivot));
    }

    /// <summary>Reduces overscrolling: the resistance grows with the distance, up to the size of the viewport.</summary>
    private static float Stretch(float correction, float view) =>
        view <= 0 ? 0 : MathF.CopySign((1 - 1 / (MathF.Abs(correction) * 0.55f / view + 1)) * view, correction);

    private readonly record struct Extent(float Min, float Max)
    {
        public float Size => Max - Min;

        public static Extent OfBox(in Box box, Axis axis) =>
            axis == Axis.Horizontal ? new(box.Left, box.Right) : new(box.Bottom, box.Top);
    }
}
