using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the guaranteed stars of a gift. A second row shows the possible extra star.</summary>
public sealed class GiftCardRarity : GiftCardElement
{
    [Set] public bool IsPlus { get; init; }

    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor)
    {
        if (gift is null) return;
        var (min, more) = (gift.MinRarityId, gift.MinRarityId < gift.MaxRarityId ? 1 : 0);
        new CardRarity(Object).UpdateWithRarityVisibleRange(min + more, scrimColor, IsPlus ? min : 0, IsPlus ? min + more : min);
    }
}
