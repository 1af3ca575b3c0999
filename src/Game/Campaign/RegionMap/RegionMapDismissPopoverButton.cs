using Vantorial.Engine;

namespace QV;

/// <summary>Closes all popovers when the player taps beside them. Unlike a button, it gives no feedback.</summary>
public sealed class RegionMapDismissPopoverButton : Component, IPointerClick
{
    [Set] public required SceneObject ButtonAnchorsRoot { get; init; }

    void IPointerClick.OnPointerClick(PointerEvent pointer)
    {
        if (!AbstractInteractiveItemHandler.CanHandleData(pointer)) return;
        foreach (var popover in ButtonAnchorsRoot.GetAllBelow<IElementPopoverAction>()) StartRoutineFast(popover.ClosePopover(animated: true));
    }
}
