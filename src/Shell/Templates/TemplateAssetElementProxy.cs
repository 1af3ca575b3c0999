using Vantorial.Engine;

namespace QV;

/// <summary>Forwards the set-up. Destroys the element together with itself.</summary>
public sealed class TemplateAssetElementProxy : TemplateAssetElement, IElementProxy
{
    [Set] public SceneObject? Proxy { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        this.FindElements<ITemplateAssetElement>().SetupAll(assetLoader, view, source);

    protected override void OnDestroyed() => Proxy.Live()?.Destroy();
}
