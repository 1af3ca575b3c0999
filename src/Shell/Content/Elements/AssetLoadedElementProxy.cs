using Vantorial.Engine;

namespace QV;

/// <summary>Forwards to elements that were moved out of their view.</summary>
public sealed class AssetLoadedElementProxy : AssetLoadedElement, IElementProxy
{
    [Set] public SceneObject? Proxy { get; set; }

    public override void Setup(Component source)
    {
        foreach (var element in this.FindElements<AssetLoadedElement>()) element.Setup(source);
    }
}
