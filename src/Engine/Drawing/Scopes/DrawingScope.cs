namespace Vantorial.Engine;

/// <summary>A component that has a say in how everything below its object is painted.</summary>
public abstract class DrawingScope : Component
{
    private protected DrawingScope() { }
}
