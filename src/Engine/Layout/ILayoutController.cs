namespace Vantorial.Engine;

/// <summary>
/// A component that acts whenever its rectangle is laid out: once when the widths are settled, and once more for
/// the heights.
/// </summary>
public interface ILayoutController
{
    void Arrange(Axis axis);
}
