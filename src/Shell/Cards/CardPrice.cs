using Vantorial.Engine;

namespace QV;

/// <summary>Covers a card's name with its price while the card is for sale.</summary>
public sealed class CardPrice : Component
{
    [Set] public required AsyncImage Icon { get; init; }
    [Set] public required Label Amount { get; init; }

    /// <param name="currency">Null shows the name again.</param>
    public void Show(Config.Currency? currency, long amount)
    {
        Object.Active = currency is not null;
        Icon.Setup(currency?.Asset);
        Amount.Text = Util.Format("{0:N0}", amount);
    }
}
