using QV.Config;

namespace QV;

/// <summary>
/// A hero, a relic, or one unit of a potion, to be spent. It contains only the id, since each response replaces the
/// records of the profile.
/// </summary>
public readonly record struct PowerupMaterial(LootItemType Type, string Id)
{
    public bool IsPotion => Type == LootItemType.Currency;
}
