namespace Vantorial.Engine;

/// <summary>Arranges its children. When a child changes, the layout restarts at the topmost group above it.</summary>
public interface ILayoutGroup : ILayoutController
{
    /// <summary>Whether the group sets the size of that child. Fitters on the child have no effect then.</summary>
    bool ControlsSize(LayoutRect child, Axis axis) => false;
}
