using Vantorial.Engine;

namespace QV;

/// <summary>A part of a view that shows a thing of the configuration, and loads what it needs for that.</summary>
public abstract class AssetLoadedElement : Component
{
    /// <param name="source">Runs the routines of the view.</param>
    public abstract void Setup(Component source);
}
