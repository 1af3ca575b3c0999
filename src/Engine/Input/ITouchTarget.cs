namespace Vantorial.Engine;

/// <summary>A component that can be hit without being drawn: it covers its object's rectangle.</summary>
public interface ITouchTarget
{
    bool Touchable { get; }
}
