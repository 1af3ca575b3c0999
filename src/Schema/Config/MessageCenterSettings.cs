using QV.Profile;

namespace QV.Config;

public partial class MessageCenterSettings
{
    /// <summary>Returns how many of the recipes that count as news the player hasn't completed yet.</summary>
    public int CountNews(Data data, Player player) => !Enabled ? 0 : (NewsRecipes ?? [])
        .Count(id => data.CraftingRecipes.TryGetValue(id, out var recipe) && new GateContext(player, data).Allows(recipe.Gate2)
            && player.CompletedCraftingRecipeIds?.Contains(id) != true);
}
