using Vantorial.Engine;

namespace QV;

/// <summary>Forwards to elements that were moved out of their view.</summary>
public sealed class AssetLoadedElementProxy : AssetLoadedElement
{
    [Set] public SceneObject? Proxy { get; set; }

    public override void Setup(Component source)
    {
        if (Proxy.Live() is not { } proxy) return;
        foreach (var element in proxy.GetAllBelow<AssetLoadedElement>(inactiveToo: true)) element.Setup(source);
    }
}
