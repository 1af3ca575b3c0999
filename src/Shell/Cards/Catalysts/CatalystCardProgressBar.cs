using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows how much of the required amount there is, as the fill of an image. Hides its object if no amount is required.</summary>
public sealed class CatalystCardProgressBar : CatalystCardElement
{
    [Set] public required Image Bar { get; init; }

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor)
    {
        Object.Active = requiredAmount > 0;
        Bar.FillAmount = (float)Math.Min(1, amount / Math.Max(1, requiredAmount));
    }
}
