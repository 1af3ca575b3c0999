using Vantorial.Engine;

namespace QV;

/// <summary>Covers a card's name with its price while the card is for sale.</summary>
public sealed class CardPrice : Component
{
    private const float CountSeconds = 0.2f;

    private (Config.Currency? Currency, long Amount) _shown;

    [Set] public required AsyncImage Icon { get; init; }
    [Set] public required Label Amount { get; init; }

    /// <param name="currency">Null shows the name again.</param>
    public void Show(Config.Currency? currency, long amount)
    {
        _shown = (currency, amount);
        this.CancelTweens();
        Object.Active = currency is not null;
        Icon.Setup(currency?.Asset);
        Amount.Text = Util.Format("{0:N0}", amount);
    }

    /// <summary>Like <see cref="Show"/>, but the amount counts up or down from the shown one.</summary>
    public void CountTo(Config.Currency? currency, long amount)
    {
        var former = currency == _shown.Currency ? _shown.Amount : 0;
        Show(currency, amount);
        if (former != amount) this.Count(0, 1, CountSeconds, part => Amount.Text = Util.Format("{0:N0}", Math.Round(double.Lerp(former, amount, part))));
    }
}
