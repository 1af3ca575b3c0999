using Vantorial.Engine;

namespace QV;

/// <summary>
/// Selects the frame picture for a rarity. The first picture is for rarity 1; rarities beyond the last picture use
/// the last one.
/// </summary>
public static class CardRarityFrame
{
    public static Picture? Of(IReadOnlyList<Picture> rarities, int rarity) => rarities.Count == 0 ? null : rarities[Math.Clamp(rarity, 1, rarities.Count) - 1];
}
