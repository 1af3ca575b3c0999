using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object until the player has viewed the hero.</summary>
public sealed class HeroCardNewBadge : HeroCardElement, IStaticLocalizer
{
    public static readonly LocalizedString HERO_CARD_NEW = LocalizedString.Create("HERO_CARD_NEW", "NEW");

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        Object.Active = hero is not null && ProfileManager.Player?.NewHeroes?.Contains(hero.HeroId) == true;
        foreach (var label in Object.GetAllBelow<Label>(inactiveToo: true)) label.Text = $"{HERO_CARD_NEW}";
    }
}
