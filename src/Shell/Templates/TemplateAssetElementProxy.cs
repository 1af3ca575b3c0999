using Vantorial.Engine;

namespace QV;

// They stand where an element was before it moved to another place of the screen, so that its view still reaches it.

/// <summary>Passes on the setup. It takes what it stands for along when it goes.</summary>
public sealed class TemplateAssetElementProxy : TemplateAssetElement
{
    public SceneObject? Proxy { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        if (Proxy.Live() is { } proxy) proxy.GetAllBelow<ITemplateAssetElement>(inactiveToo: true).SetupAll(assetLoader, view, source);
    }

    protected override void OnDestroyed() => Proxy.Live()?.Destroy();
}
