/*
 * Gives the parts of a gift card one Setup signature, so that GiftCard can fill them in a single
 * loop.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class GiftCardElement : CardElement
{
    public abstract void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor);
}
