using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets recipes that can be used once be used again.</summary>
public sealed class ClearCompletedCraftingRecipes : Handler<ClearCompletedCraftingRecipesRequest, ClearCompletedCraftingRecipesResponse>
{
    public override ClearCompletedCraftingRecipesResponse Handle(ClearCompletedCraftingRecipesRequest request, Player player)
    {
        player.Profile.CompletedCraftingRecipeIds = [];
        return new();
    }
}
