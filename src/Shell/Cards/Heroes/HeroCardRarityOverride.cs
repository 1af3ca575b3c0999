using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Replaces the picture for some rarities.</summary>
[Owned]
public sealed class HeroCardRarityOverride
{
    [Set] public int MinRarity { get; init; }
    [Set] public int MaxRarity { get; init; } = int.MaxValue;
    [Set] public required Picture Texture { get; init; }

    /// <summary>Applies to all frame families unless one is set.</summary>
    [Set] public CardFrameFamily? CardFrameFamily { get; init; }

    public static Picture? Find(List<HeroCardRarityOverride> overrides, int rarity, CardFrameFamily family)
    {
        foreach (var entry in overrides)
            if (entry.MinRarity <= rarity && rarity <= entry.MaxRarity && (entry.CardFrameFamily ?? family) == family) return entry.Texture;
        return null;
    }
}
