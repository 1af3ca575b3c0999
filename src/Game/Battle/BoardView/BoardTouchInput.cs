using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Tracks one finger on the board, without a drag threshold.</summary>
public sealed class BoardTouchInput : AbstractInteractiveItemHandler, IDrag, ILateUpdate
{
    private PointerEvent? _currentData;
    private bool _touchBegan, _touchEnded, _moved;
    private Vector3 _point;

    /// <summary>The camera of the board. Without one, touches are on this object's plane.</summary>
    public Camera? RenderCamera { get; set; }

    /// <summary>Touches are as far from the camera as this object.</summary>
    public SceneObject? Board { get; set; }

    public event Action? PointerDown;
    public event Action? PointerUp;
    public event Action? Dragged;

    public bool IsTouchBegan() => _touchBegan;
    public bool IsTouchMoved() => _moved;
    public bool IsTouchEnded() => _touchEnded;

    /// <summary>Returns the world position of the finger, or zero without one.</summary>
    public Vector3 GetTouchPoint()
    {
        if (_currentData is not { } data) return Vector3.Zero;
        if (RenderCamera.Live() is { } camera && Board.Live() is { } board)
            _point = camera.ScreenToWorld(new(data.Position, camera.WorldToScreen(board.Transform.Position).Z));
        else if (World.Pointer.ToLocal(Transform, data.Position) is { } at) _point = Transform.ToWorld(new(at, 0));
        return _point;
    }

    /// <summary>The flags of a touch are only valid in the frame in which they were set.</summary>
    public void LateUpdate()
    {
        // Input was blocked during the touch, so there will be no event for its end.
        if (_touchBegan && !_touchEnded && !CanHandleData(_currentData)) EndTouch();
        if (_touchEnded) (_currentData, _touchBegan, _touchEnded) = (null, false, false);
        _moved = false;
    }

    void IDrag.OnDrag(PointerEvent data)
    {
        if (!_touchBegan) return;
        _moved = true;
        _currentData = data;
        Dragged?.Invoke();
    }

    protected override void OnPointerDown(PointerEvent data)
    {
        _touchBegan = true;
        _touchEnded = false;
        _currentData = data;
        PointerDown?.Invoke();
        BlockableEventSystem.SetZeroDragThreshold();
    }

    protected override void OnPointerUp(PointerEvent data)
    {
        if (!_touchBegan) return;
        _currentData = data;
        EndTouch();
    }

    protected override void OnClick(PointerEvent data) { }
    protected override void OnLongPress() { }
    protected override void OnSwipe(SwipeDir dir) { }
    protected override void OnClickHint(bool inside) { }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        if (_touchBegan && !_touchEnded) EndTouch();
        _currentData = null;
        _touchBegan = false;
        _touchEnded = false;
        _moved = false;
    }

    private void EndTouch()
    {
        _touchEnded = true;
        BlockableEventSystem.RestoreDefaultDragThreshold();
        PointerUp?.Invoke();
    }
}
