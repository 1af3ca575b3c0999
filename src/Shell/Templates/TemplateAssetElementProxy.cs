using Vantorial.Engine;

namespace QV;

// Proxies stay at the original place of an element that was moved to another part of the screen, so that its view
// still finds it.

/// <summary>Forwards the set-up. Destroys the element together with itself.</summary>
public sealed class TemplateAssetElementProxy : TemplateAssetElement
{
    [Set] public SceneObject? Proxy { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (Proxy.Live() is { } proxy) proxy.GetAllBelow<ITemplateAssetElement>(inactiveToo: true).SetupAll(assetLoader, view, source);
    }

    protected override void OnDestroyed() => Proxy.Live()?.Destroy();
}
