using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollCard : ItemCard
{
    public Scroll? LastConfiguredScroll { get; private set; }
    public long LastConfiguredAmount { get; private set; }

    public void Setup(Scroll scroll, Component source, long amount, bool showScrim)
    {
        (LastConfiguredScroll, LastConfiguredAmount) = (scroll, amount);
        Show(scroll.IconAssetId, AmountText(amount), showScrim);
    }
}
