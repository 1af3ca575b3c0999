/*
 * Passes one hero to the card elements below this object instead of creating a card. Setup gets
 * the hero from _hero, which keeps it for an empty id, and subclasses add a skin symbol through
 * Skin. ResetForPool resets the elements but leaves the record in _hero.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a hero with card elements that are part of the template.</summary>
public class TemplateAssetHeroView : TemplateAssetElement
{
    private readonly TemplateHero _hero = new();

    [Set, TemplateSymbol(TemplateSymbolType.HeroCard)] public string HeroId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string Level { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string AwakeningLevel { get; set; } = "";
    [Set] public Color ScrimColor { get; set; } = Color.White;

    protected virtual string Skin => "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var hero = _hero.Read(view, HeroId, Level, AwakeningLevel, Skin);
        var texts = new HeroCardTexts(hero, showSkin: true);
        // Includes inactive elements, so that one which is activated later has already been given
        // this hero.
        foreach (var element in Object.GetAllBelow<HeroCardElement>(inactiveToo: true)) element.Setup(hero, this, texts, ScrimColor);
    }

    /// <summary>Clears the hero before the view returns to its pool.</summary>
    public void ResetForPool()
    {
        foreach (var badge in Object.GetAllBelow<HeroCardLeaderBadge>(inactiveToo: true)) badge.Object.Active = false;
        foreach (var element in Object.GetAllBelow<HeroCardElement>(inactiveToo: true)) element.Reset();
    }
}
