using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the progress to the next level as the fill of the image beside it. Full at the last level.
/// </summary>
public sealed class RelicCardXPBar : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        var image = Object.Need<Image>();
        DarkenButton.Recolor(image, scrimColor);
        if (relic is not null) image.FillAmount = relic.Level >= relic.ConfigRelic.LevelMax ? 1 : (float)relic.Xp / Math.Max(1, relic.XpToNextLevel);
    }
}
