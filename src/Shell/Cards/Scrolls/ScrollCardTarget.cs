using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollCardTarget : ScrollCardElement
{
    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor) => ShowAsset(scroll?.GearTarget?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
