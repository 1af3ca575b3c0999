/*
 * Passes one crate, which may be null, to each element of the card, with grey as the tint under a
 * scrim and white otherwise.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CrateCard : ItemCard<CrateCardElement>
{
    public void Setup(Crate? crate, Component source, double amount, bool showScrim)
    {
        foreach (var element in Elements) element.Setup(crate, source, amount, showScrim ? Grey : Color.White);
    }
}
