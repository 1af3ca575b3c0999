/*
 * Common base through which CatalystCard sets up its parts; the catalyst may be null.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class CatalystCardElement : CardElement
{
    public abstract void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor);
}
