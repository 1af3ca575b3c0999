using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetAsyncHeroSkeletonAndAmbientFX : TemplateHeroArt
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroSkeletonAndAmbientFX)] public string HeroId { get; set; } = "";

    protected override string FindHeroAssetId(ITemplateSource view) => view.Value(HeroId);

    protected override void Show(HeroAsset? hero)
    {
        ShowSkeleton(hero);
        ShowAmbientFX(hero);
    }
}
