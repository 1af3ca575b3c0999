using QV.Profile;

namespace QV.Config;

public partial class Catalyst : IConfigSetup
{
    public Asset? CatalystAsset { get; private set; }

    public bool IsSkinShard => !string.IsNullOrEmpty(SkinId) && SkinId != ProfileConstants.NoSkin;

    public void Setup(Data data) => CatalystAsset = Data.Link(data.Assets, IconAssetId);

    /// <summary>Whether the player could make some of it now.</summary>
    public bool HasCraftingIngredients(Data data, Player player) =>
        !string.IsNullOrEmpty(CraftingRecipeId) && data.CraftingRecipes.TryGetValue(CraftingRecipeId, out var recipe) && recipe.GetSatisfaction(data, player).Craftable;
}
