using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Sends the window's input events to components, once per frame before all updates.</summary>
public sealed class PointerSystem(World world)
{
    private const float DragThresholdInches = 0.03f;
    private const float UnknownDpi = 96;

    private readonly Queue<InputEvent> _waiting = new();
    private readonly List<Touch> _touches = [];
    private readonly List<SceneObject> _entered = [];
    private readonly PointerEvent _event = new();
    private readonly HitSearch _hits = new(world);
    private int? _dragThreshold;
    private SceneObject? _pressed, _clicked, _dragged;
    private bool _isDown;

    internal World World { get; } = world;

    /// <summary>Whether touches are processed. Disabling this cancels the current press without a click.</summary>
    public bool Enabled { get; set; } = true;

    /// <summary>The fingers on the screen. A lifted finger stays in the list until the next frame.</summary>
    public IReadOnlyList<Touch> Touches => _touches;

    /// <summary>The last position of the mouse or finger in pixels.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>The position of the last press in pixels. Presses that were ignored because input was disabled don't count.</summary>
    public Vector2 PressPosition => _event.PressPosition;

    /// <summary>When the last input arrived, on the clock's real time.</summary>
    public double LastInput { get; private set; }

    /// <summary>The distance in pixels that a finger must move to start a drag.</summary>
    public int DragThreshold
    {
        get => _dragThreshold ?? (int)MathF.Round((World.Screen.Dpi > 0 ? World.Screen.Dpi : UnknownDpi) * DragThresholdInches);
        set => _dragThreshold = value;
    }

    /// <summary>Restores the default, which depends on the screen's resolution.</summary>
    public void ResetDragThreshold() => _dragThreshold = null;

    /// <summary>Queues an input event for the next frame.</summary>
    public void Push(InputEvent happened) => _waiting.Enqueue(happened);

    /// <summary>Returns the topmost object at that position, or null.</summary>
    public SceneObject? Find(Vector2 screenPoint) => _hits.Find(screenPoint);

    /// <summary>Converts a screen position to the local space of a transform. Returns null if the position doesn't lie on its plane.</summary>
    public Vector2? ToLocal(Transform plane, Vector2 screenPoint) =>
        World.Renderer.TryToLocal(plane, screenPoint, out var local) ? local : null;

    /// <summary>Returns the screen position of the object's centre.</summary>
    public Vector2 PlaceOf(SceneObject target) =>
        World.Renderer.ToScreen(target.Transform, target.Transform is LayoutRect rect ? rect.Box.Center : Vector2.Zero);

    /// <summary>
    /// Prevents the click of the current press, if it started on this object. Use it when the object changes its
    /// function while it is held.
    /// </summary>
    public void CancelClick(SceneObject sceneObject)
    {
        if (_isDown && IsAtOrAbove(sceneObject, _clicked)) _event.CancelClick();
    }

    internal void Deliver()
    {
        _touches.RemoveAll(static touch => touch.Phase == TouchPhase.Ended);
        World.Keyboard.BeginFrame();
        if (!Enabled) CancelPress();
        while (_waiting.TryDequeue(out var happened))
        {
            LastInput = World.Clock.RealTime;
            switch (happened)
            {
                case InputEvent.PointerDown down:
                    Press(down.At, down.IsFinger);
                    break;
                case InputEvent.PointerMoved moved:
                    // Skips intermediate positions of a fast mouse.
                    if (_waiting.TryPeek(out var next) && next is InputEvent.PointerMoved) break;
                    Move(moved.At);
                    break;
                case InputEvent.PointerUp up:
                    Release(up.At);
                    break;
                case InputEvent.Wheel wheel:
                    Scroll(wheel);
                    break;
                case InputEvent.WindowFocus focus:
                    if (!focus.Gained) CancelPress();
                    World.Keyboard.Deliver(happened, Enabled);
                    try { World.Screen.SetFocus(focus.Gained); }
                    catch (Exception error) { World.Report(error, null); }
                    break;
                default:
                    World.Keyboard.Deliver(happened, Enabled);
                    break;
            }
        }
    }

    private void Press(Vector2 point, bool isFinger)
    {
        CancelPress();
        Position = point;
        SetTouch(point, TouchPhase.Began);
        if (!Enabled) return;
        _isDown = true;
        _event.Position = _event.PressPosition = point;
        _event.Delta = _event.ScrollDelta = Vector2.Zero;
        _event.IsFinger = isFinger;
        _event.EligibleForClick = true;
        _event.IsCutShort = false;
        _event.Hit = Find(point);
        World.Keyboard.Pressed(_event.Hit);
        // Look up the handlers before any of them runs: objects that appear during the press must not receive it.
        _pressed = Nearest<IPointerDown>(_event.Hit) ?? Nearest<IPointerUp>(_event.Hit);
        _clicked = Nearest<IPointerClick>(_event.Hit);
        _dragged = Nearest<IDrag>(_event.Hit);
        EnterAndExit(_event.Hit);
        Notify<IPointerDown>(_pressed, static (handler, pointer) => handler.OnPointerDown(pointer));
        Notify<IPotentialDrag>(_dragged, static (handler, pointer) => handler.OnInitializePotentialDrag(pointer));
    }

    private void Move(Vector2 point)
    {
        Position = point;
        // A mouse also moves while no button is pressed.
        if (_touches is not [{ Phase: not TouchPhase.Ended }]) return;
        SetTouch(point, TouchPhase.Moved);
        if (!_isDown || _event.Position == point) return;
        _event.Delta = point - _event.Position;
        _event.Position = point;
        _event.Hit = Find(point);
        EnterAndExit(_event.Hit);
        if (!_dragged.IsAlive()) return;
        if (!_event.IsDragging)
        {
            var movement = point - _event.PressPosition;
            if (movement.LengthSquared() <= DragThreshold * DragThreshold) return;
            _event.Delta = movement;
            if (FindDragTarget() is not { } taker) return;
            _dragged = taker;
            _event.IsDragging = true;
            _event.EligibleForClick = false;
            Notify<IBeginDrag>(_dragged, static (handler, pointer) => handler.OnBeginDrag(pointer));
        }
        Notify<IDrag>(_dragged, static (handler, pointer) => handler.OnDrag(pointer));
    }

    /// <summary>Returns the nearest drag handler that accepts this drag.</summary>
    private SceneObject? FindDragTarget()
    {
        for (var current = _dragged; current is not null; current = Nearest<IDrag>(current.Parent))
            if (current.Get<IDragChooser>() is not { } chooser || chooser.TakesDrag(_event)) return current;
        return null;
    }

    private void Release(Vector2 point)
    {
        Move(point);
        if (_touches.Count > 0) SetTouch(point, TouchPhase.Ended);
        if (!_isDown) return;
        _event.Delta = Vector2.Zero;
        // Objects may have moved under a resting finger.
        _event.Hit = Find(point);
        EnterAndExit(_event.Hit);
        var over = Nearest<IPointerClick>(_event.Hit);
        Notify<IPointerUp>(_pressed, static (handler, pointer) => handler.OnPointerUp(pointer));
        if (_event.EligibleForClick && over == _clicked)
            Notify<IPointerClick>(_clicked, static (handler, pointer) => handler.OnPointerClick(pointer));
        End();
    }

    /// <summary>Cancels the current press. Handlers still get their up, end-drag and exit events.</summary>
    private void CancelPress()
    {
        if (!_isDown) return;
        _event.EligibleForClick = false;
        _event.IsCutShort = true;
        Notify<IPointerUp>(_pressed, static (handler, pointer) => handler.OnPointerUp(pointer));
        End();
    }

    private void End()
    {
        _isDown = false;
        if (_event.IsDragging) Notify<IEndDrag>(_dragged, static (handler, pointer) => handler.OnEndDrag(pointer));
        _event.IsDragging = _event.EligibleForClick = false;
        EnterAndExit(null);
        _event.Hit = _pressed = _clicked = _dragged = null;
    }

    private void Scroll(InputEvent.Wheel wheel)
    {
        if (!Enabled) return;
        var (position, hit) = (_event.Position, _event.Hit);
        (_event.Position, _event.Hit, _event.ScrollDelta) = (wheel.At, Find(wheel.At), wheel.By);
        Notify<IScroll>(FindScrollTarget(), static (handler, pointer) => handler.OnScroll(pointer));
        // Restore the state of a press in progress.
        (_event.Position, _event.Hit, _event.ScrollDelta) = (position, hit, Vector2.Zero);
    }

    private SceneObject? FindScrollTarget()
    {
        var nearest = Nearest<IScroll>(_event.Hit);
        for (var current = nearest; current is not null; current = Nearest<IScroll>(current.Parent))
            if (current.Get<IScroll>()!.TakesScroll(_event)) return current;
        return nearest;
    }

    private void SetTouch(Vector2 point, TouchPhase phase)
    {
        _touches.Clear();
        _touches.Add(new Touch(_event.PointerId, point, phase));
    }

    private void EnterAndExit(SceneObject? hit)
    {
        for (var i = 0; i < _entered.Count; i++)
        {
            var left = _entered[i];
            if (IsAtOrAbove(left, hit)) continue;
            _entered.RemoveAt(i--);
            Notify<IPointerExit>(left, static (handler, pointer) => handler.OnPointerExit(pointer));
        }
        for (var current = hit; current is not null; current = current.Parent)
        {
            if (_entered.Contains(current) || !Group.IsInteractable(current)) continue;
            _entered.Add(current);
            Notify<IPointerEnter>(current, static (handler, pointer) => handler.OnPointerEnter(pointer));
        }
    }

    private static bool IsAtOrAbove(SceneObject above, SceneObject? sceneObject)
    {
        for (; sceneObject is not null; sceneObject = sceneObject.Parent)
            if (sceneObject == above) return true;
        return false;
    }

    /// <summary>Returns the nearest object with a running handler. Skips objects that a group has made non-interactable.</summary>
    private static SceneObject? Nearest<T>(SceneObject? hit) where T : class
    {
        for (var current = hit; current is not null; current = current.Parent)
        {
            var components = current.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is T && components[i].IsRunning && Group.IsInteractable(current)) return current;
        }
        return null;
    }

    private void Notify<T>(SceneObject? taker, Action<T, PointerEvent> notify) where T : class
    {
        if (!taker.IsAlive()) return;
        var components = taker.Components;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not T handler || !components[i].IsRunning) continue;
            try { notify(handler, _event); }
            catch (Exception error) { World.Report(error, components[i]); }
        }
    }
}
