using QV.Config;

namespace QV;

/// <summary>Queries about the player's skins.</summary>
public static class SkinUtil
{
    public static bool HasUnlockedSkin(string skinId) => ProfileManager.Player?.Skins?.ContainsKey(skinId) == true;

    /// <summary>Whether the player doesn't own the skin and can craft it now.</summary>
    public static bool IsCraftable(Skin skin) => !string.IsNullOrEmpty(skin.CraftingRecipeId) && !HasUnlockedSkin(skin.SkinId) && ProfileManager.Player is { } player
        && ConfigManager.Data.CraftingRecipes.TryGetValue(skin.CraftingRecipeId, out var recipe) && recipe.GetSatisfaction(ConfigManager.Data, player).Craftable;

    public static long ShardsOf(Skin skin) => ProfileManager.Player?.Catalysts?.GetValueOrDefault(skin.ShardCatalystId ?? "") ?? 0;

    /// <summary>Returns the skins for a hero. Hidden skins are included only if the player owns them.</summary>
    public static IEnumerable<Skin> SkinsForHero(string configHeroId) =>
        ConfigManager.Data.Skins.Values.Where(skin => skin.HeroIds.Contains(configHeroId) && (!skin.HideInUi || HasUnlockedSkin(skin.SkinId)));
}
