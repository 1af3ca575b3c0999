using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows one recipe of a list. Another list determines its index: the first recipe there that is in the wanted state, or the
/// end of that list if none is. Hides if the list has no recipe at this index.
/// </summary>
public sealed class CraftingRecipeListView : TemplateAssetElement
{
    public enum PredicateOperator { And, Or }

    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipeList)] public string IndexRecipeList { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipeList)] public string RecipeList { get; set; } = "";
    [Set] public PredicateOperator ModeOp { get; init; }
    [Set] public CraftingRecipeVisibility.VisibilityMode[] Modes { get; init; } = [];

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var index = TemplateUtilities.StringToCraftingRecipeList(view.Value(IndexRecipeList));
        var recipes = TemplateUtilities.StringToCraftingRecipeList(view.Value(RecipeList));
        var place = index.FindIndex(recipe => DoesSatisfyPredicate(recipe.GetSatisfaction(Data, ProfileManager.Player)));
        var chosen = recipes.ElementAtOrDefault(place < 0 ? index.Count : place);
        Object.Active = chosen is not null;
        if (chosen is not null) CraftingRecipeElement.SetupAll(Object, assetLoader, chosen, chosen.GetSatisfaction(Data, ProfileManager.Player), view, source);
    }

    private bool DoesSatisfyPredicate(CraftingRecipe.Satisfaction satisfaction)
    {
        return Modes.Length > 0 && (ModeOp == PredicateOperator.And ? Array.TrueForAll(Modes, Holds) : Array.Exists(Modes, Holds));

        bool Holds(CraftingRecipeVisibility.VisibilityMode mode) => CraftingRecipeVisibility.Holds(mode, satisfaction);
    }
}
