using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class ScrollCardFramePiece : ScrollCardElement
{
    private Picture? _default;

    /// <summary>The first picture is for rarity 1.</summary>
    [Set] public required List<Picture> Rarities { get; init; }

    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor) =>
        ShowPicture(scroll is null ? _default : CardRarityFrame.Of(Rarities, scroll.RarityId), scrimColor);

    protected override void OnCreated() => _default = Object.Need<Image>().Picture;
}
