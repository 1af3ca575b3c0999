using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The standard scroll view. Distributes drags between nested views, reports drags and the scrolling after them, and
/// can scroll to a position automatically.
/// </summary>
public class QKScrollRect : ScrollView, IUpdate, IPointerDown, IPointerUp
{
    private bool _sendEventsToParents, _dragEnded, _isHandingOn, _isLoopReported;

    /// <summary>
    /// Whether drags across the view's own direction are passed to all ancestors, for lists within pages.
    /// </summary>
    [Set] public bool EnableSendEventsToParent { get; set; }

    /// <summary>Whether its descendants also receive drag events.</summary>
    [Set] public bool EnableSendEventsToChildren { get; set; }

    [Set(Name = "onPointerDown")] public EventList<QKScrollRect> PointerPressed { get; set; } = new();
    [Set(Name = "onPointerUp")] public EventList<QKScrollRect> PointerReleased { get; set; } = new();
    [Set(Name = "onDragBegin")] public EventList<PointerEvent> DragBegan { get; set; } = new();
    [Set(Name = "onDrag")] public EventList<PointerEvent> Dragged { get; set; } = new();
    [Set(Name = "onDragEnd")] public EventList<PointerEvent> DragEnded { get; set; } = new();

    /// <summary>Raised while the content glides after a drag, with the movement in this frame.</summary>
    [Set] public EventList<Vector2> OnGlide { get; set; } = new();

    /// <summary>The fraction of the remaining distance that automatic scrolling covers in 1/60 s.</summary>
    [Set] public float AutoScrollSpeed { get; set; } = 0.5f;

    /// <summary>The maximum distance in 1/60 s, in view heights.</summary>
    [Set] public float MaxAutoScrollSpeedContentHeight { get; set; } = 0.75f;

    public bool IsDragging { get; private set; }

    /// <summary>Scrolls to a position from 0 (bottom) to 1 (top). -1 when it has arrived.</summary>
    public float ScrollTarget { get; set; } = -1;

    public LayoutRect LayoutRect => Rect;

    /// <summary>Always true, since it distributes drags itself.</summary>
    public override bool TakesDrag(PointerEvent pointer) => true;

    public override void OnInitializePotentialDrag(PointerEvent pointer)
    {
        if (EnableSendEventsToParent) DoForParents<IPotentialDrag>(pointer, static (handler, pointer) => handler.OnInitializePotentialDrag(pointer));
        if (EnableSendEventsToChildren) DoForChildren<IPotentialDrag>(pointer, static (handler, pointer) => handler.OnInitializePotentialDrag(pointer));
        base.OnInitializePotentialDrag(pointer);
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        IsDragging = true;
        var (x, y) = (MathF.Abs(pointer.Delta.X), MathF.Abs(pointer.Delta.Y));
        _sendEventsToParents = EnableSendEventsToParent && ((!Horizontal && x > y) || (!Vertical && x < y));
        if (_sendEventsToParents) DoForParents<IBeginDrag>(pointer, static (handler, pointer) => handler.OnBeginDrag(pointer));
        else
        {
            if (EnableSendEventsToChildren) DoForChildren<IBeginDrag>(pointer, static (handler, pointer) => handler.OnBeginDrag(pointer));
            base.OnBeginDrag(pointer);
            _dragEnded = false;
        }
        DragBegan.Invoke(pointer);
    }

    public override void OnDrag(PointerEvent pointer)
    {
        if (_sendEventsToParents) DoForParents<IDrag>(pointer, static (handler, pointer) => handler.OnDrag(pointer));
        else
        {
            if (EnableSendEventsToChildren) DoForChildren<IDrag>(pointer, static (handler, pointer) => handler.OnDrag(pointer));
            base.OnDrag(pointer);
            _dragEnded = false;
        }
        Dragged.Invoke(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        IsDragging = false;
        if (_sendEventsToParents) DoForParents<IEndDrag>(pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
        else
        {
            if (EnableSendEventsToChildren) DoForChildren<IEndDrag>(pointer, static (handler, pointer) => handler.OnEndDrag(pointer));
            base.OnEndDrag(pointer);
            _dragEnded = true;
        }
        _sendEventsToParents = false;
        DragEnded.Invoke(pointer);
    }

    public void OnPointerDown(PointerEvent pointer) => PointerPressed.Invoke(this);
    public void OnPointerUp(PointerEvent pointer) => PointerReleased.Invoke(this);

    /// <summary>Calls all ancestors that handle drags, not only the nearest one.</summary>
    public void DoForParents<T>(PointerEvent pointer, Action<T, PointerEvent> action) where T : class
    {
        _isHandingOn = true;
        try
        {
            for (var current = Object.Parent; current is not null; current = current.Parent)
            {
                var components = current.Components;
                for (var i = 0; i < components.Count; i++)
                    if (components[i] is T handler && components[i].IsRunning) HandTo(handler, pointer, action);
            }
        }
        finally { _isHandingOn = false; }
    }

    public void DoForChildren<T>(PointerEvent pointer, Action<T, PointerEvent> action) where T : class
    {
        _isHandingOn = true;
        try
        {
            foreach (var handler in Object.GetAllBelow<T>())
                if (handler != this) HandTo(handler, pointer, action);
        }
        finally { _isHandingOn = false; }
    }

    public virtual void Update()
    {
        if (_dragEnded && Velocity.LengthSquared() > 1e-6f) OnGlide.Invoke(Velocity * Clock.UnscaledDelta);
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        if (IsDragging) ScrollTarget = -1;
        if (ScrollTarget == -1 || !Content.IsAlive()) return;
        ScrollTarget = Math.Clamp(ScrollTarget, 0, 1);
        StopMovement();
        var steps = Clock.UnscaledDelta * 60;
        var delta = (ScrollTarget - VerticalNormalizedPosition) * (1 - MathF.Pow(MathF.Max(0, 1 - AutoScrollSpeed), steps));
        var most = Rect.Height * MaxAutoScrollSpeedContentHeight * steps / Content.Height;
        var position = VerticalNormalizedPosition + Math.Clamp(delta, -most, most);
        var hasArrived = Util.NearlyEqual(position, ScrollTarget, 0.000001f) || MathF.Abs(position - ScrollTarget) * Content.Height < 0.05f;
        VerticalNormalizedPosition = hasArrived ? ScrollTarget : position;
        if (hasArrived) ScrollTarget = -1;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        IsDragging = _sendEventsToParents = _dragEnded = false;
    }

    /// <summary>Skips views that are handing on the same event, and reports them once.</summary>
    private static void HandTo<T>(T handler, PointerEvent pointer, Action<T, PointerEvent> action) where T : class
    {
        if (handler is not QKScrollRect { _isHandingOn: true } view) action(handler, pointer);
        else if (!view._isLoopReported)
        {
            view._isLoopReported = true;
            view.World.Log.Error($"\"{view.Object.Path}\" gets back the drags that it hands to other scroll views");
        }
    }
}
