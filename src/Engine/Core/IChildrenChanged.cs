namespace Vantorial.Engine;

/// <summary>A component that is notified when children are added, removed or reordered.</summary>
public interface IChildrenChanged
{
    void ChildrenChanged();
}
