using Vantorial.Engine;

namespace QV;

public sealed class RelicCardTarget : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) => ShowAsset(relic?.ConfigRelic.GearTarget?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
