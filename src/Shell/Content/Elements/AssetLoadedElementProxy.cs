using Vantorial.Engine;

namespace QV;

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
