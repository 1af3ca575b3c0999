using Vantorial.Engine;

namespace QV;

public sealed class RelicCardSituation : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) => ShowAsset(relic?.ConfigRelic.GearSituation?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
