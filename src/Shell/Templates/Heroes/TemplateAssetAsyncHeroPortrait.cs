using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetAsyncHeroPortrait : TemplateHeroArt
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroPortrait)] public string HeroAssetId { get; set; } = "";

    protected override string FindHeroAssetId(ITemplateSource view) => view.Value(HeroAssetId);
    protected override void Show(HeroAsset? hero) => ShowPortrait(hero);
}
