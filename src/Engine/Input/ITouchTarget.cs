namespace Vantorial.Engine;

/// <summary>A component that receives touches in its object's rectangle without drawing anything.</summary>
public interface ITouchTarget
{
    bool Touchable { get; }
}
