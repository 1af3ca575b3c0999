using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the frame picture of the hero's rarity in the image beside it.</summary>
public sealed class HeroCardFramePiece : HeroCardElement
{
    private Picture? _default;
    private Color _color;

    [Set] public List<HeroCardRarityOverride> RarityOverrides { get; init; } = [];

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        ShowPicture(hero is null ? _default : HeroCardRarityOverride.Find(RarityOverrides, hero.ConfigHero.RarityId, hero.ConfigHero.CardFrameFamily) ?? _default, _color * scrimColor);

    protected override void OnCreated() => (_default, _color) = (Object.Need<Image>().Picture, Object.Need<Image>().Color);
}
