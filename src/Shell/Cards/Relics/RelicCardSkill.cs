using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The icon of a gambit's skill.</summary>
public sealed class RelicCardSkill : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) => ShowAsset(relic?.ConfigRelic.ActiveSkill?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
