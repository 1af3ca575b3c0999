using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The background of a hero's stats, in the picture of the hero's affinity. Other affinities keep the template's own picture.</summary>
public sealed class HeroCardStatBox : HeroCardStats
{
    private Picture? _fallback;

    [Set] public Picture? FireSprite { get; init; }
    [Set] public Picture? WaterSprite { get; init; }
    [Set] public Picture? EarthSprite { get; init; }
    [Set] public Picture? LightSprite { get; init; }
    [Set] public Picture? DarkSprite { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        base.Setup(hero, source, texts, scrimColor);
        ShowPicture((hero?.ConfigHero.AffinityId ?? AffinityID.Any).Choose(FireSprite, EarthSprite, WaterSprite, LightSprite, DarkSprite) ?? _fallback,
            scrimColor);
    }

    protected override void OnCreated() => _fallback = Object.Need<Image>().Picture;
}
