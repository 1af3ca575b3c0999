/*
 * Gives the parts of a crate card one Setup signature, so that CrateCard can fill them in a single
 * loop.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class CrateCardElement : CardElement
{
    public abstract void Setup(Crate? crate, Component source, double amount, Color scrimColor);
}
