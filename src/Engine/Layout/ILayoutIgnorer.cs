namespace Vantorial.Engine;

/// <summary>A component that can take its object out of the group above it.</summary>
public interface ILayoutIgnorer
{
    bool IgnoresLayout { get; }
}
