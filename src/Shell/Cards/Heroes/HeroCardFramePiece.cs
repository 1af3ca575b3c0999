using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a part of the frame in the image beside it. The first matching override applies, and those for rarities take
/// precedence over those for affinities.
/// </summary>
public sealed class HeroCardFramePiece : HeroCardElement
{
    private Picture? _default;
    private Color _color;

    [Set] public List<HeroCardAffinityOverride> AffinityOverrides { get; init; } = [];
    [Set] public List<HeroCardRarityOverride> RarityOverrides { get; init; } = [];

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowPicture((hero is null ? null : TextureFor(hero.ConfigHero)) ?? _default, _color * scrimColor);

    protected override void OnCreated() => (_default, _color) = (Object.Need<Image>().Picture, Object.Need<Image>().Color);

    private Picture? TextureFor(Config.Hero kind) => HeroCardOverride.Choose(RarityOverrides, AffinityOverrides, kind.AffinityId, entry => entry.Fits(kind));
}
