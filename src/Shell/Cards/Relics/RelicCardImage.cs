using Vantorial.Engine;

namespace QV;

public sealed class RelicCardImage : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) => ShowAsset(relic?.ConfigRelic.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
