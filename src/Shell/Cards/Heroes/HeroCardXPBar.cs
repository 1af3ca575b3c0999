using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it by the way to the next level. It is full at the last one.</summary>
public sealed class HeroCardXPBar : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var image = Object.Need<Image>();
        DarkenButton.Recolor(image, scrimColor);
        if (hero is not null) image.FillAmount = hero.Level >= hero.ConfigHero.LevelMax ? 1 : (float)hero.Xp / Math.Max(1, hero.XpToNextLevel);
    }
}
