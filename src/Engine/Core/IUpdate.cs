namespace Vantorial.Engine;

/// <summary>A component that is updated every frame while it is enabled and its object is active.</summary>
public interface IUpdate
{
    void Update();
}
