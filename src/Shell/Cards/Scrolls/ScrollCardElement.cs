using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class ScrollCardElement : CardElement
{
    public abstract void Setup(Scroll? scroll, Component source, long amount, Color scrimColor);
}
