using Vantorial.Engine;

namespace QV;

/// <summary>For buttons that change the histories without any code of their screen. Only taps count.</summary>
public abstract class StackActionHandler : AbstractInteractiveItemHandler
{
    protected sealed override void OnLongPress() { }
    protected sealed override void OnPointerUp(PointerEvent data) { }
    protected sealed override void OnPointerDown(PointerEvent data) { }
    protected sealed override void OnSwipe(SwipeDir dir) { }
    protected sealed override void OnClickHint(bool inside) { }
}
