using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetAsyncHeroSkeleton : TemplateHeroArt
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroSkeleton)] public string HeroId { get; set; } = "";

    protected override string FindHeroAssetId(ITemplateSource view) => view.Value(HeroId);
    protected override void Show(HeroAsset? hero) => ShowSkeleton(hero);
}
