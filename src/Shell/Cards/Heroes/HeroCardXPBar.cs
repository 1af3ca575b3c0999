using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the progress to the next level as the fill of the image beside it. Full at the last level.
/// </summary>
public sealed class HeroCardXPBar : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var image = Object.Need<Image>();
        DarkenButton.Recolor(image, scrimColor);
        if (hero is not null) image.FillAmount = hero.Level >= hero.ConfigHero.LevelMax ? 1 : (float)hero.Xp / Math.Max(1, hero.XpToNextLevel);
    }
}
