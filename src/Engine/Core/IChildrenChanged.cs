namespace Vantorial.Engine;

/// <summary>A component that wants to know when children came, left or changed their order.</summary>
public interface IChildrenChanged
{
    void ChildrenChanged();
}
