using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A row of currencies with their amounts, such as a price on a button.</summary>
public sealed class CurrencyLabel : Component
{
    private CardText[]? _texts;

    [Set] public required List<CurrencyImageText> Holders { get; init; }

    /// <param name="index">The position in the row.</param>
    /// <param name="currency">Null hides the position.</param>
    public void Setup(int index, Currency? currency, long amount, bool hideIfZero)
    {
        // Their texts are the formats, such as "{amount:N0}".
        _texts ??= [.. Holders.Select(static holder => new CardText(holder.Text, "amount"))];
        var holder = Holders[index];
        var isShown = currency is not null && !(hideIfZero && amount == 0);
        foreach (var part in new[] { holder.Image.Object, holder.Text.Object, holder.PaddingLeft, holder.PaddingBetween })
            if (part.IsAlive()) part.Active = isShown;
        if (!isShown)
        {
            holder.Image.Reset();
            return;
        }
        _texts[index].Show(amount);
        holder.Image.Setup(currency!.Asset);
    }

    [Owned]
    public sealed class CurrencyImageText
    {
        [Set] public required AsyncImage Image { get; init; }
        [Set] public required Label Text { get; init; }
        [Set] public SceneObject? PaddingLeft { get; init; }
        [Set] public SceneObject? PaddingBetween { get; init; }
    }
}
