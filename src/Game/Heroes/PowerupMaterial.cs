using QV.Config;

namespace QV;

/// <summary>A hero, or one unit of a potion, to be spent. Records of the profile are replaced with every answer, so it only knows the id.</summary>
public readonly record struct PowerupMaterial(LootItemType Type, string Id)
{
    public bool IsPotion => Type == LootItemType.Currency;
}
