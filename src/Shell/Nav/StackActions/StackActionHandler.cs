using Vantorial.Engine;

namespace QV;

/// <summary>
/// The base of handlers for buttons that change the navigation stacks without code in their screen. Only reacts to
/// taps.
/// </summary>
public abstract class StackActionHandler : AbstractInteractiveItemHandler
{
    protected sealed override void OnLongPress() { }
    protected sealed override void OnPointerUp(PointerEvent data) { }
    protected sealed override void OnPointerDown(PointerEvent data) { }
    protected sealed override void OnSwipe(SwipeDir dir) { }
    protected sealed override void OnClickHint(bool inside) { }
}
