namespace Vantorial.Engine;

/// <summary>A component that is notified when its object gets a new parent.</summary>
public interface IParentChanged
{
    void ParentChanged();
}
