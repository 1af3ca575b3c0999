using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it the effect of the skin whose shard it is.</summary>
public sealed class CatalystCardFX : CatalystCardElement
{
    [Set] public bool ApplyToAvatar { get; init; }
    [Set] public bool ApplyToFrame { get; init; }

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor) =>
        Object.Need<AsyncImageMaterial>().Setup(CardUtil.EffectOf(catalyst?.IsSkinShard == true ? ConfigManager.Data.Skins.GetValueOrDefault(catalyst.SkinId!) : null, ApplyToAvatar, ApplyToFrame));

    public override void Reset() => Object.Need<AsyncImageMaterial>().Reset();
}
