using Vantorial.Engine;

namespace QV;

public abstract class RelicCardElement : CardElement
{
    public abstract void Setup(Profile.Relic? relic, Component source, Color scrimColor);
}
