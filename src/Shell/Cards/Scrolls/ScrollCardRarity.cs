using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the scroll's stars, which are its children.</summary>
public sealed class ScrollCardRarity : ScrollCardElement
{
    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor) =>
        new CardRarity(Object).UpdateWithRarity(scroll?.RarityId ?? 0, scrimColor);
}
