using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollCardSituation : ScrollCardElement
{
    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor) => ShowAsset(scroll?.GearSituation?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
