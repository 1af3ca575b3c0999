using QV.Config;

namespace QV;

/// <summary>What the one who plays has for each recipe. It is good until his profile or the configuration changes.</summary>
public sealed class CraftingCache
{
    private readonly Dictionary<string, CraftingRecipe.Satisfaction> _satisfactions = [];

    public CraftingRecipe.Satisfaction? GetSatisfactionForRecipe(string recipeId) => _satisfactions.GetValueOrDefault(recipeId);

    public void SetSatisfactionForRecipe(string recipeId, CraftingRecipe.Satisfaction satisfaction) => _satisfactions[recipeId] = satisfaction;

    public void Clear() => _satisfactions.Clear();
}
