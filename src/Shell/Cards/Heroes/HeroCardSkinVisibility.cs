using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the card shows a skin.</summary>
public sealed class HeroCardSkinVisibility : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) => Object.Active = SkinOf(hero) is not null;
}
