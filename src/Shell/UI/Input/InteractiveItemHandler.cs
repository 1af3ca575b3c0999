using Vantorial.Engine;

namespace QV;

/// <summary>Forwards gestures to operations that are set in the scene file.</summary>
public sealed class InteractiveItemHandler : AbstractInteractiveItemHandler
{
    [Set(Name = "onClick")] public EventList ClickList { get; set; } = new();
    [Set(Name = "onLongPress")] public EventList LongPressList { get; set; } = new();
    [Set(Name = "onPointerUp")] public EventList PointerUpList { get; set; } = new();
    [Set(Name = "onPointerDown")] public EventList PointerDownList { get; set; } = new();
    [Set(Name = "onSwipe")] public EventList<SwipeDir> SwipeList { get; set; } = new();

    protected override bool HandlesLongPress => LongPressList.HasListeners;
    protected override bool HandlesSwipe => SwipeList.HasListeners;
    protected override void OnClick(PointerEvent data) => ClickList.Invoke();
    protected override void OnLongPress() => LongPressList.Invoke();
    protected override void OnPointerUp(PointerEvent data) => PointerUpList.Invoke();
    protected override void OnPointerDown(PointerEvent data) => PointerDownList.Invoke();
    protected override void OnSwipe(SwipeDir dir) => SwipeList.Invoke(dir);
    protected override void OnClickHint(bool inside) { }
}
