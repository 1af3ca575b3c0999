using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A card with a picture, a name and an amount.</summary>
public abstract class PictureCard : ItemCard
{
    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Amount { get; init; }

    public override void ResetForPool()
    {
        base.ResetForPool();
        Picture.Reset();
    }

    protected void Show(Asset? picture, string? name, double amount, bool showScrim)
    {
        Picture.SetStartingColor(showScrim ? Grey : Color.White);
        Picture.Setup(picture);
        (Title.Text, Amount.Text) = (name ?? "", Util.Format("{0:N0}", amount));
    }
}
