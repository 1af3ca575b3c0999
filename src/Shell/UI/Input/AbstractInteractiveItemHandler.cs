using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Recognises taps, long presses and swipes on its object while the <see cref="InteractiveItem"/> beside it is
/// enabled. A press that became a long press or a swipe no longer counts as a tap.
/// </summary>
public abstract class AbstractInteractiveItemHandler : Component, ITouchTarget, IContentCheck,
    IPointerEnter, IPointerDown, IPointerUp, IPointerExit, IPointerClick
{
    /// <summary>Also without an interactive item, for handlers that code adds to a picture. A disabled item lets touches pass.</summary>
    bool ITouchTarget.Touchable => Get<InteractiveItem>() is not { Enabled: false };

    /// <summary>Seconds of game time.</summary>
    private const double LongPressTime = 0.4;

    /// <summary>The weight of the newest frame in the direction of a swipe.</summary>
    private const float SwipeSmoothing = 0.2f;

    /// <summary>The squared minimum length of a swipe, in drag thresholds.</summary>
    private const float SwipeLengthSquared = 20;

    private PointerEvent? _lastData;
    private InteractiveItem? _interactiveItem;
    private double _onClickStartTime = -1;
    private bool _inInteractiveItem, _clickHandled, _pointerDown, _pressedTooLate, _isWatching;
    private Vector2 _pointerDownPosition, _pointerVelocity;

    [Set] public bool LongPressEnabled { get; set; }
    [Set] public bool SwipeEnabled { get; set; }

    public InteractiveItem InteractiveItem => _interactiveItem.Live() ?? (_interactiveItem = Object.GetOrAdd<InteractiveItem>());

    /// <summary>Whether something reacts to long presses. If not, a long tap stays a tap.</summary>
    protected virtual bool HandlesLongPress => false;

    /// <summary>Whether something reacts to swipes. If not, a tap stays a tap although the finger slips.</summary>
    protected virtual bool HandlesSwipe => false;

    protected abstract void OnClick(PointerEvent data);
    protected abstract void OnLongPress();
    protected abstract void OnPointerUp(PointerEvent data);
    protected abstract void OnPointerDown(PointerEvent data);
    protected abstract void OnSwipe(SwipeDir dir);

    /// <summary>Called when the finger leaves the object, or returns to it, without being lifted.</summary>
    protected abstract void OnClickHint(bool inside);

    /// <summary>Only the first finger is handled, unless input is blocked or taps at that place are ignored.</summary>
    public static bool CanHandleData(PointerEvent? data) =>
        data is { PointerId: 0 } && BlockableEventSystem.Instance.InputsEnabled && !BlockableEventSystem.Instance.Ignores(data);

    /// <summary>Returns the finger's position on the screen in pixels, or zero if there is none.</summary>
    public Vector3 GetTouch(PointerEvent? data)
    {
        var touches = World.Pointer.Touches;
        for (var i = 0; i < touches.Count; i++)
            if (touches[i].FingerId == data?.PointerId) return new(touches[i].Position, 0);
        return Vector3.Zero;
    }

    void IPointerDown.OnPointerDown(PointerEvent data)
    {
        _lastData = data;
        _pointerDownPosition = GetTouch(data).XY();
        _pointerVelocity = Vector2.Zero;
        _onClickStartTime = Clock.Time;
        _clickHandled = false;
        _pointerDown = true;
        if (CanHandleData(data)) OnPointerDown(data);
        // What was pressed may have hidden itself.
        if (!_isWatching && Object.ActiveInTree) StartRoutine(Watch());
    }

    void IPointerEnter.OnPointerEnter(PointerEvent data)
    {
        _lastData = data;
        _inInteractiveItem = true;
        // A slow frame can contain two taps, and the first one blocks the input only at the end of the frame. Checked here,
        // since this is also called for presses that a list in this object receives.
        _pressedTooLate = BlockableEventSystem.Instance.IsBlocked(InputBlockerType.App);
        if (_pointerDown && !data.IsDragging && CanHandleData(data)) OnClickHint(true);
    }

    void IPointerExit.OnPointerExit(PointerEvent data)
    {
        _lastData = data;
        _inInteractiveItem = false;
        // Also called after presses that a list in this object has received. Those don't use up the next click.
        if (!_pointerDown) return;
        _clickHandled = true;
        if (CanHandleData(data)) OnClickHint(false);
    }

    void IPointerUp.OnPointerUp(PointerEvent data)
    {
        _lastData = data;
        _pointerDown = false;
        if (CanHandleData(data))
        {
            var movement = GetTouch(data).XY() - _pointerDownPosition;
            if (SwipeEnabled && HandlesSwipe && !data.IsCutShort && InteractiveItem.Enabled
                && movement.LengthSquared() > SwipeLengthSquared * DragThreshold * DragThreshold)
            {
                data.CancelClick();
                // A fast swipe can end before any movement was measured.
                OnSwipe(DirectionOf(_pointerVelocity == Vector2.Zero ? movement : _pointerVelocity));
            }
            OnPointerUp(data);
        }
        _clickHandled = false;
        _onClickStartTime = -1;
    }

    void IPointerClick.OnPointerClick(PointerEvent data)
    {
        _lastData = data;
        var isUsedUp = _clickHandled;
        _clickHandled = false;
        _onClickStartTime = -1;
        if (!isUsedUp && !_pressedTooLate && CanHandleData(data) && InteractiveItem.Enabled) OnClick(data);
    }

    /// <summary>Ends the press when the object is hidden, so that it doesn't look pressed when it returns.</summary>
    protected override void OnDisabled()
    {
        _isWatching = false;
        if (_pointerDown) LetGo();
    }

    IEnumerable<string> IContentCheck.FindMistakes() =>
        Object.Get<InteractiveItem>() is null ? [$"{GetType().Name} needs an InteractiveItem beside it"] : [];

    private float DragThreshold => World.Pointer.DragThreshold;

    /// <summary>Runs only while a finger is down, so that idle objects cost nothing.</summary>
    private IEnumerator Watch()
    {
        _isWatching = true;
        do
        {
            yield return null;
            if (CanHandleData(_lastData)) Follow();
            else LetGo();
        }
        while (_pointerDown);
        _isWatching = false;
    }

    private void Follow()
    {
        if (!_pointerDown) return;
        var movement = GetTouch(_lastData).XY() - _pointerDownPosition;
        _pointerVelocity = Vector2.Lerp(_pointerVelocity, movement * Clock.UnscaledDelta, SwipeSmoothing);
        if (_onClickStartTime < 0 || _clickHandled) return;
        if (MathF.Max(MathF.Abs(movement.X), MathF.Abs(movement.Y)) > DragThreshold)
        {
            _onClickStartTime = -1;
            _clickHandled = true;
            // A list has taken over the drag, so releasing the finger is not a click.
            if (_lastData!.IsDragging) OnClickHint(false);
        }
        else if (LongPressEnabled && HandlesLongPress && _inInteractiveItem && _lastData!.EligibleForClick && Clock.Time - _onClickStartTime >= LongPressTime)
        {
            _clickHandled = true;
            if (!InteractiveItem.Enabled) return;
            _lastData!.CancelClick();
            OnLongPress();
            _onClickStartTime = -1;
        }
    }

    private void LetGo()
    {
        _lastData = null;
        _pointerDown = _inInteractiveItem = _clickHandled = false;
        _onClickStartTime = -1;
        OnClickHint(false);
    }

    private static SwipeDir DirectionOf(Vector2 movement)
    {
        var (dir, strength) = movement.X < 0 ? (SwipeDir.Left, -movement.X) : movement.X > 0 ? (SwipeDir.Right, movement.X) : (SwipeDir.None, 0);
        if (movement.Y > strength) (dir, strength) = (SwipeDir.Up, movement.Y);
        return -movement.Y > strength ? SwipeDir.Down : dir;
    }
}
