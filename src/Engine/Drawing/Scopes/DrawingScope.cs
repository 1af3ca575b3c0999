namespace Vantorial.Engine;

/// <summary>Base class of components that affect the drawing of all descendants.</summary>
public abstract class DrawingScope : Component
{
    private protected DrawingScope() { }
}
