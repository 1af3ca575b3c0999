using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>One way to evolve: the recipe as the configuration shows it, and how much of it the player has.</summary>
public sealed class EvolutionRow : Component
{
    private static readonly Color Enough = Color.Parse("#8af0a0"), Missing = Color.Parse("#ff8a5c");

    /// <summary>Takes the view of the recipe.</summary>
    [Set] public required SceneObject Recipe { get; init; }

    /// <summary>One for each ingredient beside the hero.</summary>
    [Set] public required List<Label> Balances { get; init; }

    [Set] public required DarkenButton EvolveButton { get; init; }

    public void Setup(CraftingRecipe recipe, string heroId, Action evolve)
    {
        var has = recipe.GetSatisfaction(ConfigManager.Data, ProfileManager.Player!, heroId);
        var counted = Enumerable.Range(0, recipe.IngredientIds.Count).Where(i => recipe.IngredientTypes[i] is not (LootItemType.Hero or LootItemType.Relic)).ToList();
        for (var i = 0; i < Balances.Count; i++)
        {
            Balances[i].Object.Active = i < counted.Count;
            if (i >= counted.Count) continue;
            var at = counted[i];
            Balances[i].Text = Util.Format("{0}: {1:N0} / {2:N0}", NameOf(recipe.IngredientTypes[at], recipe.IngredientIds[at]), has.Balances[at], recipe.IngredientAmounts[at]);
            Balances[i].Color = has.Ingredients[at] ? Enough : Missing;
        }
        EvolveButton.Disabled = !has.Craftable;
        EvolveButton.Setup(_ => evolve());
    }

    private static string? NameOf(LootItemType type, string id) => type switch
    {
        LootItemType.Currency => ConfigManager.Data.Currencies[id].Display,
        LootItemType.Catalyst => ConfigManager.Data.Catalysts[id].Display,
        LootItemType.Scroll => ConfigManager.Data.Scrolls[id].Display,
        _ => id,
    };
}
