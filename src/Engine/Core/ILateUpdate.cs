namespace Vantorial.Engine;

/// <summary>A component with a step after all updates and routines of a frame.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}
