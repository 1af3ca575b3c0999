using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies the skin's effect to the image beside it.</summary>
public sealed class SkinCardFX : SkinCardElement
{
    [Set] public bool ApplyToAvatar { get; init; }
    [Set] public bool ApplyToFrame { get; init; }

    public override void Setup(Skin? skin, Component source, Color scrimColor) =>
        Object.Need<AsyncImageMaterial>().Setup(CardUtil.EffectOf(skin, ApplyToAvatar, ApplyToFrame));

    public override void Reset() => Object.Need<AsyncImageMaterial>().Reset();
}
