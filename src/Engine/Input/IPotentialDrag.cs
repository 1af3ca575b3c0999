namespace Vantorial.Engine;

// The nearest object with an IDrag handler gets the whole drag.

/// <summary>The finger is down; it may become a drag, or not.</summary>
public interface IPotentialDrag
{
    void OnInitializePotentialDrag(PointerEvent pointer);
}
