namespace Vantorial.Engine;

/// <summary>
/// A component that acts whenever its rectangle is laid out: once when the widths are settled, and once more for
/// the heights.
/// </summary>
public interface ILayoutController
{
    void Arrange(Axis axis);
}

/// <summary>Sizes its own rectangle; it has its turn before those that place children in there.</summary>
public interface ILayoutSelfController : ILayoutController;

/// <summary>Places its children. A child that changes has the topmost of all groups above it laid out again.</summary>
public interface ILayoutGroup : ILayoutController
{
    /// <summary>Whether it gives that child its size; a fitter on the child then keeps its hands off.</summary>
    bool ControlsSize(LayoutRect child, Axis axis) => false;
}
