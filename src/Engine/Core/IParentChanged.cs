namespace Vantorial.Engine;

/// <summary>A component that wants to know when its object moved below another one.</summary>
public interface IParentChanged
{
    void ParentChanged();
}
