/*
 * Links a catalyst to its icon, its skin, the store items that offer it and its crafting recipe.
 * Setup stores the Data that both store lists read; before that, they are empty.
 */
using QV.Profile;

namespace QV.Config;

public partial class Catalyst : IConfigSetup
{
    private Data? _data;

    public Asset? CatalystAsset { get; private set; }

    public List<StoreInventoryItem> WhereToFindGachas => _data?.CatalystWhereToFindGachaItems.GetValueOrDefault(CatalystId) ?? [];

    public List<StoreInventoryItem> WhereToFindCards => _data?.CatalystWhereToFindCardItems.GetValueOrDefault(CatalystId) ?? [];

    /// <summary>
    /// A missing SkinId and the explicit NoSkin value both mean that there is no skin.
    /// </summary>
    public bool IsSkinShard => !string.IsNullOrEmpty(SkinId) && SkinId != ProfileConstants.NoSkin;

    public void Setup(Data data) => (_data, CatalystAsset) = (data, Data.Link(data.Assets, IconAssetId));

    /// <summary>Whether the player has the ingredients to craft it.</summary>
    public bool HasCraftingIngredients(Data data, Player player) =>
        !string.IsNullOrEmpty(CraftingRecipeId) && data.CraftingRecipes.TryGetValue(CraftingRecipeId, out var recipe)
            && recipe.GetSatisfaction(data, player).Craftable;
}
