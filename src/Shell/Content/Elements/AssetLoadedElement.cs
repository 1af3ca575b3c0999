using Vantorial.Engine;

namespace QV;

/// <summary>A part of a view that shows a thing of the configuration, and loads what it needs for that.</summary>
public abstract class AssetLoadedElement : Component
{
    /// <param name="source">Runs the routines of the view.</param>
    public abstract void Setup(Component source);
}

/// <summary>Stands for elements that have moved away from their view.</summary>
public sealed class AssetLoadedElementProxy : AssetLoadedElement
{
    public SceneObject? Proxy { get; set; }

    public override void Setup(Component source)
    {
        if (Proxy.Live() is not { } proxy) return;
        foreach (var element in proxy.GetAllBelow<AssetLoadedElement>(inactiveToo: true)) element.Setup(source);
    }
}
