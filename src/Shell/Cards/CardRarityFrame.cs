using Vantorial.Engine;

namespace QV;

/// <summary>Pictures for the frames of things, the first one for rarity 1. Higher rarities than there are pictures take the last.</summary>
internal static class CardRarityFrame
{
    public static Picture? Of(IReadOnlyList<Picture> rarities, int rarity) => rarities.Count == 0 ? null : rarities[Math.Clamp(rarity, 1, rarities.Count) - 1];
}
