namespace Vantorial.Engine;

/// <summary>A component that takes part in the layout of its rectangle. It is called once for the widths, then once for the heights.</summary>
public interface ILayoutController
{
    void Arrange(Axis axis);
}
