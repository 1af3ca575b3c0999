using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the background picture of the hero's affinity. Other affinities keep the image's own picture.
/// </summary>
public sealed class HeroCardBackground : HeroCardElement
{
    private Picture? _fallback;

    [Set] public Picture? FireSprite { get; init; }
    [Set] public Picture? WaterSprite { get; init; }
    [Set] public Picture? EarthSprite { get; init; }
    [Set] public Picture? LightSprite { get; init; }
    [Set] public Picture? DarkSprite { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowPicture((hero?.ConfigHero.AffinityId ?? AffinityID.Any).Choose(FireSprite, EarthSprite, WaterSprite, LightSprite, DarkSprite) ?? _fallback,
            scrimColor);

    protected override void OnCreated() => _fallback = Object.Need<Image>().Picture;
}
