using QV.Profile;
using QV.Protocol;
using Skin = QV.Config.Skin;

namespace QV;

/// <summary>What the player can do with skins.</summary>
public static class SkinUtil
{
    public static bool HasUnlockedSkin(string skinId) => ProfileManager.Player?.Skins?.ContainsKey(skinId) == true;

    /// <summary>Whether the player doesn't own the skin and can craft it now.</summary>
    public static bool IsCraftable(Skin skin) =>
        !string.IsNullOrEmpty(skin.CraftingRecipeId) && !HasUnlockedSkin(skin.SkinId) && ProfileManager.Player is { } player
            && ConfigManager.Data.CraftingRecipes.TryGetValue(skin.CraftingRecipeId, out var recipe)
            && recipe.GetSatisfaction(ConfigManager.Data, player).Craftable;

    public static long ShardsOf(Skin skin) => ProfileManager.Player?.Catalysts?.GetValueOrDefault(skin.ShardCatalystId ?? "") ?? 0;

    /// <summary>Returns the skins for a hero. Hidden skins are included only if the player owns them.</summary>
    public static IEnumerable<Skin> SkinsForHero(string configHeroId) =>
        ConfigManager.Data.Skins.Values.Where(skin => skin.HeroIds.Contains(configHeroId) && (!skin.HideInUi || HasUnlockedSkin(skin.SkinId)));

    public static bool HasCraftableSkin(IEnumerable<Skin> skins) => skins.Any(IsCraftable);

    public static bool PlayerOwnsHeroForSkin(Skin skin) => ProfileManager.Player?.Heroes?.Values.Any(hero => skin.HeroIds.Contains(hero.ConfigHeroId)) == true;

    /// <summary>Whether the player owns the skin. Heroes have their own look from the start.</summary>
    public static bool IsOwned(Skin skin) => HasUnlockedSkin(skin.SkinId) || (skin.IsDefaultSkin && PlayerOwnsHeroForSkin(skin));

    /// <summary>Dresses a hero. The new look arrives with the response.</summary>
    /// <param name="skinId"><see cref="ProfileConstants.NoSkin"/> for the hero's own look.</param>
    public static ThriftServer.Response<SkinEquipResponse> SyncServer(string heroId, string skinId) =>
        ThriftServer.Instance.Send(new SkinEquipRequest(heroId, skinId));
}
