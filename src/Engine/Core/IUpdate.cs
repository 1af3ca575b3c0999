namespace Vantorial.Engine;

/// <summary>A component with a step in every frame, while it is switched on and its object is active.</summary>
public interface IUpdate
{
    void Update();
}
