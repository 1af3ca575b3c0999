using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Replaces a picture of hero cards for a range of rarities.</summary>
[Owned]
public abstract class HeroCardOverride
{
    [Set] public int MinRarity { get; init; }
    [Set] public int MaxRarity { get; init; } = int.MaxValue;

    /// <summary>Applies to all frame families unless one is set.</summary>
    [Set] public CardFrameFamily? CardFrameFamily { get; init; }

    public bool Fits(Config.Hero kind) =>
        MinRarity <= kind.RarityId && kind.RarityId <= MaxRarity && (CardFrameFamily ?? kind.CardFrameFamily) == kind.CardFrameFamily;
}
