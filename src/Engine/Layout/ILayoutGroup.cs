namespace Vantorial.Engine;

/// <summary>Places its children. A child that changes has the topmost of all groups above it laid out again.</summary>
public interface ILayoutGroup : ILayoutController
{
    /// <summary>Whether it gives that child its size; a fitter on the child then keeps its hands off.</summary>
    bool ControlsSize(LayoutRect child, Axis axis) => false;
}
