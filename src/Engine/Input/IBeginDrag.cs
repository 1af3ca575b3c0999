namespace Vantorial.Engine;

/// <summary>
/// Called when the finger has moved further than <see cref="PointerSystem.DragThreshold"/>. The delta is the distance
/// since the press.
/// </summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}
