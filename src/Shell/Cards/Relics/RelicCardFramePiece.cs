using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives the image beside it the frame of the relic's rarity.</summary>
public sealed class RelicCardFramePiece : RelicCardElement
{
    private Picture? _default;

    /// <summary>The first picture is for rarity 1.</summary>
    [Set] public required List<Picture> Rarities { get; init; }

    /// <summary>Replaces the pictures for the newer frame family, if set.</summary>
    [Set] public List<Picture> RarityOverrides { get; init; } = [];

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        var kind = relic?.ConfigRelic;
        var frames = kind?.CardFrameFamily == CardFrameFamily.Equity && RarityOverrides.Count >= kind.RarityId ? RarityOverrides : Rarities;
        ShowPicture(kind is null ? _default : CardRarityFrame.Of(frames, kind.RarityId), scrimColor);
    }

    protected override void OnCreated() => _default = Object.Need<Image>().Picture;
}
