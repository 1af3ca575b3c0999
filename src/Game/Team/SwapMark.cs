namespace QV;

/// <summary>Marks the card in a list that the next press moves.</summary>
internal static class SwapMark
{
    public static void ShowSwapMark(this ItemCard card, bool isShown) =>
        card.ShowOverlay("swapMark", card is HeroCard ? "team/swapHero" : "team/swapRelic", isShown);
}
