namespace Vantorial.Engine;

/// <summary>The finger moved further than <see cref="PointerSystem.DragThreshold"/>; its whole way so far is the delta.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}
