using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the frame for a rarity, counted from 1, in the image beside it.</summary>
public sealed class TemplateAssetSmallFrame : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Rarity { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<Image>().Picture = ChromeCardManager.SmallRarityFrames[view.Number(Rarity, ifEmpty: 1) - 1];
}
