using Vantorial.Engine;

namespace QV;

/// <summary>An element that shows a record of the configuration and loads the assets for it.</summary>
public abstract class AssetLoadedElement : Component
{
    /// <param name="source">Runs the routines of the view.</param>
    public abstract void Setup(Component source);
}
