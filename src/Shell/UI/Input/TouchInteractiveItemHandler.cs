using Vantorial.Engine;

namespace QV;

/// <summary>Forwards gestures with their positions. All gestures are enabled by default.</summary>
public sealed class TouchInteractiveItemHandler : AbstractInteractiveItemHandler
{
    [Set(Name = "onClick")] public EventList<PointerEvent> ClickList { get; set; } = new();
    [Set(Name = "onLongPress")] public EventList LongPressList { get; set; } = new();
    [Set(Name = "onPointerUp")] public EventList<PointerEvent> PointerUpList { get; set; } = new();
    [Set(Name = "onPointerDown")] public EventList<PointerEvent> PointerDownList { get; set; } = new();
    [Set(Name = "onSwipe")] public EventList<SwipeDir> SwipeList { get; set; } = new();

    protected override void OnCreated() => SwipeEnabled = LongPressEnabled = true;

    protected override bool HandlesLongPress => LongPressList.HasListeners;
    protected override bool HandlesSwipe => SwipeList.HasListeners;
    protected override void OnClick(PointerEvent data) => ClickList.Invoke(data);
    protected override void OnLongPress() => LongPressList.Invoke();
    protected override void OnPointerUp(PointerEvent data) => PointerUpList.Invoke(data);
    protected override void OnPointerDown(PointerEvent data) => PointerDownList.Invoke(data);
    protected override void OnSwipe(SwipeDir dir) => SwipeList.Invoke(dir);
    protected override void OnClickHint(bool inside) { }
}
