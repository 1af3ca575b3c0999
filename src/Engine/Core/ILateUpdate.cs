namespace Vantorial.Engine;

/// <summary>A component that is updated after all other updates and routines of a frame.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}
