using Vantorial.Engine;

namespace QV;

/// <summary>Marks the card in a list that the next press moves.</summary>
internal static class SwapMark
{
    private const string MarkName = "swapMark";

    public static void ShowSwapMark(this ItemCard card, bool isShown)
    {
        var overlays = card.Overlays!;
        var mark = overlays.Children.FirstOrDefault(static child => child.Name == MarkName);
        if (mark is null && isShown)
        {
            mark = overlays.Make(card is HeroCard ? "team/swapHero" : "team/swapRelic");
            mark.Name = MarkName;
        }
        if (mark is not null) mark.Active = isShown;
    }
}
