using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollCard : ItemCard<ScrollCardElement>
{
    public Scroll? LastConfiguredScroll { get; private set; }
    public long LastConfiguredAmount { get; private set; }

    /// <summary>Says what the amount is. Only the large card has it.</summary>
    [Set] public Label? AmountCaption { get; init; }

    public void Setup(Scroll? scroll, Component source, long amount, bool showScrim)
    {
        (LastConfiguredScroll, LastConfiguredAmount) = (scroll, amount);
        foreach (var element in Elements) element.Setup(scroll, source, amount, showScrim ? Grey : Color.White);
    }

    public override void ResetForPool()
    {
        LastConfiguredScroll = null;
        base.ResetForPool();
    }
}
