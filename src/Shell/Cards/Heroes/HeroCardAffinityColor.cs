/*
 * Colours the image beside it by the hero's affinity, or white without a hero, and doesn't apply
 * the scrim's colour.
 */
using Vantorial.Engine;

namespace QV;

public sealed class HeroCardAffinityColor : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        DarkenButton.Recolor(Object.Need<Image>(), hero?.ConfigHero.AffinityId.GetBaseColor() ?? Color.White);
}
