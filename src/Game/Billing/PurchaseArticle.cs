using Vantorial.Engine;

namespace QV;

/// <summary>A line of the receipt, with a mark that tells how the purchase went.</summary>
public sealed class PurchaseArticle : Component
{
    /// <summary>Units from one article to the next.</summary>
    public const float Distance = 60, Gap = 6;

    /// <summary>More articles scroll.</summary>
    public const int MostShown = 4;

    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required AsyncImage Portrait { get; init; }
    [Set] public required Label Title { get; init; }
    [Set] public required Label Details { get; init; }
    [Set] public required SceneObject Wheel { get; init; }
    [Set] public required SceneObject Cross { get; init; }
    [Set] public required SceneObject Tick { get; init; }

    public void Setup(OfferLook look)
    {
        (Title.Text, Details.Text) = (look.Name, look.Details);
        look.ShowPicture(Picture, Portrait);
    }

    public void ShowState(PurchaseState state) =>
        (Wheel.Active, Cross.Active, Tick.Active) = (state == PurchaseState.Pending, state == PurchaseState.Failed, state == PurchaseState.Restored);
}
