using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows any picture in the image beside it when it is loaded.</summary>
public sealed class TemplateAssetAsyncImage : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.AsyncSprite)] public string ImageAssetId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.GetOrAdd<AsyncImage>().Setup(view.Value(ImageAssetId) is { Length: > 0 } id ? Data.Assets.Need(id) : null);
}
