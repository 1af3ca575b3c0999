using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A card with a picture, a name, stars and an amount. The texts of its template say where name and amount stand: "{name}", "{amount:N0}".</summary>
public abstract class PictureCard : ItemCard
{
    private CardText? _title, _amount;

    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required Label Title { get; init; }

    /// <summary>Hidden for a single item.</summary>
    [Set] public required Label Amount { get; init; }

    /// <summary>Hidden for items without a name.</summary>
    [Set] public required Image Frame { get; init; }

    /// <summary>The parent of the stars.</summary>
    [Set] public required SceneObject Stars { get; init; }

    public override void ResetForPool()
    {
        base.ResetForPool();
        Picture.Reset();
    }

    /// <param name="stars">The rarity; 0 for items that have none.</param>
    protected void Show(Asset? picture, string? name, double amount, bool showScrim, int stars = 0)
    {
        var tint = showScrim ? Grey : Color.White;
        Picture.SetStartingColor(tint);
        Picture.Setup(picture);
        (_title ??= new(Title, "name", "amount")).Show(name ?? "", amount);
        (_amount ??= new(Amount, "name", "amount")).Show(name ?? "", amount);
        _title.Tint(tint);
        _amount.Tint(tint);
        DarkenButton.Recolor(Frame, tint);
        (Frame.Object.Active, Amount.Object.Active) = (!string.IsNullOrEmpty(name), amount > 1);
        new CardRarity(Stars).UpdateWithRarity(stars, tint);
    }
}
