namespace Vantorial.Engine;

/// <summary>A component that can exclude its object from the layout of its parent.</summary>
public interface ILayoutIgnorer
{
    bool IgnoresLayout { get; }
}
