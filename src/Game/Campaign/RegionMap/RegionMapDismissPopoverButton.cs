using Vantorial.Engine;

namespace QV;

/// <summary>Closes the popovers of all missions when the player taps beside them. It looks like no button, and sounds like none.</summary>
public sealed class RegionMapDismissPopoverButton : Component, IPointerClick
{
    [Set] public required SceneObject ButtonAnchorsRoot { get; init; }

    void IPointerClick.OnPointerClick(PointerEvent pointer)
    {
        if (!AbstractInteractiveItemHandler.CanHandleData(pointer)) return;
        foreach (var popover in ButtonAnchorsRoot.GetAllBelow<IElementPopoverAction>()) StartRoutineFast(popover.ClosePopover(animated: true));
    }
}
