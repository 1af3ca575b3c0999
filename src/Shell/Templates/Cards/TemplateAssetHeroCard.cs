/*
 * Places a medium hero card at each Setup. The hero is kept in _hero between calls, so an empty id
 * shows the previous one again. Subclasses override Skin with a template symbol, which Read
 * resolves.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public class TemplateAssetHeroCard : TemplateCardElement
{
    private readonly TemplateHero _hero = new();

    [Set, TemplateSymbol(TemplateSymbolType.HeroCard)] public string HeroId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Level { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string AwakeningLevel { get; set; } = "";

    protected virtual string Skin => "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Place(ChromeManager.Instance.Cards.MakeMediumHeroCard()).Setup(_hero.Read(view, HeroId, Level, AwakeningLevel, Skin), this,
            showScrim: false, showSkin: true);
}
