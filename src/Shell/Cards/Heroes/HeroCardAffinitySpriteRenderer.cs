using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the hero's affinity on an image in the world, such as a part of the battle's stage. Other affinities leave it unchanged.</summary>
public sealed class HeroCardAffinitySpriteRenderer : HeroCardElement
{
    [Set] public Picture? DarkSprite { get; init; }
    [Set] public Picture? EarthSprite { get; init; }
    [Set] public Picture? FireSprite { get; init; }
    [Set] public Picture? LightSprite { get; init; }
    [Set] public Picture? WaterSprite { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var picture = (hero?.ConfigHero.AffinityId ?? AffinityID.Any).Choose(FireSprite, EarthSprite, WaterSprite, LightSprite, DarkSprite);
        if (picture is not null) Object.Need<Image>().Picture = picture;
    }
}
