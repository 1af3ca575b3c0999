using Vantorial.Engine;

namespace QV;

public abstract class HeroCardElement : CardElement
{
    /// <summary>Whether the hero wears its skin on this card. Set before every set-up.</summary>
    public bool ShowSkin { get; set; } = true;

    /// <param name="texts">Shared by all elements of the card.</param>
    public abstract void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor);

    /// <summary>The skin that is seen, or null.</summary>
    protected Config.Skin? SkinOf(Profile.Hero? hero) => ShowSkin && hero is { HasSkin: true } ? ConfigManager.Data.Skins.GetValueOrDefault(hero.Skin!) : null;
}
