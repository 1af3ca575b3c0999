/*
 * Shows the icon of the hero's affinity in the scrim's tint, and passes null on when there is no
 * hero.
 */
using Vantorial.Engine;

namespace QV;

public sealed class HeroCardAffinityImage : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowAsset(hero?.ConfigHero.AffinityId.GetIconAsset(), scrimColor);
}
