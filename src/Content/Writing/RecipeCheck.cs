using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>Finds recipes that nobody can ever make, since an ingredient is nowhere to be had.</summary>
internal static class RecipeCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        foreach (var (id, recipe) in data.CraftingRecipes)
        {
            var at = $"{nameof(data.CraftingRecipes)}[{id}]";
            if (recipe.Gate2 is null) yield return $"{at} has no gate";
            if (recipe.IngredientTypes.Count != recipe.IngredientIds.Count || recipe.IngredientAmounts.Count != recipe.IngredientIds.Count) yield return $"{at} needs a type, an id and an amount for each ingredient";
            if (recipe.HighlightedTypes.Count != recipe.HighlightedIds.Count || recipe.HighlightedAmounts.Count != recipe.HighlightedIds.Count) yield return $"{at} needs a type, an id and an amount for each result";
            if (!string.IsNullOrEmpty(recipe.PrimaryIngredientId) && !recipe.IngredientIds.Contains(recipe.PrimaryIngredientId)) yield return $"{at}: the primary {recipe.PrimaryIngredientId} is no ingredient";
        }

        var (sources, left) = (SourcesOf(data, rules), data.CraftingRecipes.Where(static recipe => recipe.Value.IngredientTypes.Count == recipe.Value.IngredientIds.Count).ToList());
        // What one recipe makes can be an ingredient of another one.
        while (left.RemoveAll(recipe => TryMake(recipe.Value)) > 0) { }
        foreach (var (id, recipe) in left)
            foreach (var missing in Ingredients(recipe).Where(item => !sources.Contains(item))) yield return $"{nameof(data.CraftingRecipes)}[{id}] can't be made: {missing.Type} {missing.Id} is nowhere to be had";

        bool TryMake(CraftingRecipe recipe)
        {
            if (!Ingredients(recipe).All(sources.Contains)) return false;
            sources.UnionWith(recipe.HighlightedTypes.Zip(recipe.HighlightedIds));
            return true;
        }
    }

    private static IEnumerable<(LootItemType Type, string Id)> Ingredients(CraftingRecipe recipe) => recipe.IngredientTypes.Zip(recipe.IngredientIds);

    /// <summary>Returns what players get from missions, shops and the start. Currencies come from everywhere, and heroes also from trunks.</summary>
    private static HashSet<(LootItemType Type, string Id)> SourcesOf(Data data, Rules rules) =>
    [
        .. data.Currencies.Keys.Select(static id => (LootItemType.Currency, id)),
        .. data.Heroes.Keys.Select(static id => (LootItemType.Hero, id)),
        .. rules.Missions.Values.SelectMany(static mission => mission.FirstVictory.Concat(mission.Drops.Select(static drop => drop.Reward))).Select(static reward => (reward.Type, reward.Id)),
        .. data.CardOffers.Values.Select(static offer => (offer.ProductType, offer.ProductId)),
    ];
}
