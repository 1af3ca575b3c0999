namespace Vantorial.Engine;

// Drag events go to the nearest object with an IDrag handler.

/// <summary>Called when a finger is pressed, before it is known whether it drags.</summary>
public interface IPotentialDrag
{
    void OnInitializePotentialDrag(PointerEvent pointer);
}
