using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollCardImage : ScrollCardElement
{
    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor) => ShowAsset(scroll?.IconAsset, scrimColor);

    public override void Reset() => ResetAsset();
}
