using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a hero in the framed portrait beside it.</summary>
public sealed class TemplateHeroWindow : TemplateHeroArt
{
    [Set, TemplateSymbol(TemplateSymbolType.HeroPortrait)] public string HeroAssetId { get; set; } = "";

    protected override string FindHeroAssetId(ITemplateSource view) => view.Value(HeroAssetId);
    protected override void Show(HeroAsset? hero) => Object.Need<HeroPortrait>().Show(hero);
}
