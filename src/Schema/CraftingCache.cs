using QV.Config;

namespace QV;

/// <summary>Caches the crafting state of all recipes for the signed-in player. Valid until the profile or the configuration changes.</summary>
public sealed class CraftingCache
{
    private readonly Dictionary<string, CraftingRecipe.Satisfaction> _satisfactions = [];

    public CraftingRecipe.Satisfaction? GetSatisfactionForRecipe(string recipeId) => _satisfactions.GetValueOrDefault(recipeId);

    public void SetSatisfactionForRecipe(string recipeId, CraftingRecipe.Satisfaction satisfaction) => _satisfactions[recipeId] = satisfaction;

    public void Clear() => _satisfactions.Clear();
}
