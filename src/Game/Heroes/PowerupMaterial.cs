using QV.Config;

namespace QV;

/// <summary>
/// A hero, a relic, or one unit of a potion, to be spent. It contains only the id, since each response replaces the
/// records of the profile.
/// </summary>
public readonly record struct PowerupMaterial(LootItemType Type, string Id)
{
    public bool IsPotion => Type == LootItemType.Currency;

    /// <summary>Returns the player's potions for heroes of an affinity.</summary>
    public static IEnumerable<Profile.Currency> PotionsFor(AffinityID affinity) =>
        from currency in (ProfileManager.Player.Currencies ?? []).Values
        where currency.Amount > 0 && currency.ConfigCurrency is not null
            && ConfigManager.Data.ExperiencePotions.GetValueOrDefault(currency.ConfigCurrencyId) is { } potion && potion.IsFor(affinity)
        select currency;
}
