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

    public bool Fits(int rarity) => MinRarity <= rarity && rarity <= MaxRarity;

    public bool Fits(Config.Hero kind) => Fits(kind.RarityId) && (CardFrameFamily ?? kind.CardFrameFamily) == kind.CardFrameFamily;

    /// <summary>Returns the picture of the first match. Those for rarities take precedence over those for affinities.</summary>
    public static Picture? Choose(List<HeroCardRarityOverride> byRarity, List<HeroCardAffinityOverride> byAffinity, AffinityID affinity,
        Predicate<HeroCardOverride> fits)
    {
        if (byRarity.Find(fits) is { } rarity) return rarity.Texture;
        var match = byAffinity.Find(fits);
        return affinity.Choose(match?.FireTexture, match?.EarthTexture, match?.WaterTexture, match?.LightTexture, match?.DarkTexture);
    }
}
