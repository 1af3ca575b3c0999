using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it by the way to the next level. It is full at the last one.</summary>
public sealed class RelicCardXPBar : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        var image = Object.Need<Image>();
        DarkenButton.Recolor(image, scrimColor);
        if (relic is not null) image.FillAmount = relic.Level >= relic.ConfigRelic.LevelMax ? 1 : (float)relic.Xp / Math.Max(1, relic.XpToNextLevel);
    }
}
