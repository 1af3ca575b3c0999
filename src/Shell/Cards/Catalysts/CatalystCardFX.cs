using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies the effect of a skin to the image beside it, for cards of that skin's shards.</summary>
public sealed class CatalystCardFX : CatalystCardElement
{
    [Set] public bool ApplyToAvatar { get; init; }
    [Set] public bool ApplyToFrame { get; init; }

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor) =>
        Object.Need<AsyncImageMaterial>()
            .Setup(CardUtil.EffectOf(catalyst?.IsSkinShard == true ? ConfigManager.Data.Skins.GetValueOrDefault(catalyst.SkinId!) : null,
                ApplyToAvatar, ApplyToFrame));

    public override void Reset() => Object.Need<AsyncImageMaterial>().Reset();
}
