using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a preloaded picture in the image beside it. Disables the image if there is none.</summary>
public sealed class TemplateAssetImage : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Sprite)] public string ImageAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var image = Object.Need<Image>();
        (image.Picture, image.Enabled) = (null, false);
        if (view.Value(ImageAssetId) is { Length: > 0 } id) (image.Picture, image.Enabled) = (assetLoader.NeedAsset<Picture>(id), true);
    }
}
