/*
 * Hands the same values to each element of the card, with the scrim flag turned into a grey or
 * white tint.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class CatalystCard : ItemCard<CatalystCardElement>
{
    /// <param name="requiredAmount">0 if no amount is required.</param>
    public void Setup(Catalyst? catalyst, Component source, long amount, long requiredAmount, bool showScrim)
    {
        foreach (var element in Elements) element.Setup(catalyst, source, amount, requiredAmount, showScrim ? Grey : Color.White);
    }

    public CatalystCardAmount? GetAmountComponent() => Object.GetBelow<CatalystCardAmount>(inactiveToo: true);
}
