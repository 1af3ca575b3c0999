using Vantorial.Engine;

namespace QV;

/// <summary>Applies the effect of the hero's skin to the image beside it.</summary>
public sealed class HeroCardFX : HeroCardElement
{
    [Set] public bool ApplyToAvatar { get; init; }
    [Set] public bool ApplyToFrame { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        Object.Need<AsyncImageMaterial>().Setup(CardUtil.EffectOf(SkinOf(hero), ApplyToAvatar, ApplyToFrame));

    public override void Reset() => Object.Need<AsyncImageMaterial>().Reset();
}
