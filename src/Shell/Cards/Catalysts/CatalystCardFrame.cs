using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the frame for the catalyst's rarity, with the icons in its corners.</summary>
public sealed class CatalystCardFrame : CatalystCardElement
{
    [Set] public required List<Picture> Rarities { get; init; }
    [Set] public required AsyncImage LeftIcon { get; init; }
    [Set] public required AsyncImage RightIcon { get; init; }

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor)
    {
        ShowPicture(CardRarityFrame.Of(Rarities, catalyst?.RarityId ?? 1), scrimColor);
        CardUtil.ShowCorners(catalyst?.FrameTypeId, LeftIcon, RightIcon, scrimColor);
    }
}
