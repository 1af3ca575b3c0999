using Vantorial.Engine;

namespace QV;

public abstract class HeroCardElement : CardElement
{
    /// <summary>Whether the card shows the hero's skin. Set it before each set-up.</summary>
    public bool ShowSkin { get; set; } = true;

    /// <param name="texts">Shared by all elements of the card.</param>
    public abstract void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor);

    /// <summary>Returns the skin that the card shows, or null.</summary>
    protected Config.Skin? SkinOf(Profile.Hero? hero) => ShowSkin && hero is { HasSkin: true } ? ConfigManager.Data.Skins.GetValueOrDefault(hero.Skin!) : null;
}
