using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object if one of the recipes is in a certain state.</summary>
public sealed class CraftingRecipeListVisibility : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipeList)] public string RecipeList { get; set; } = "";
    [Set] public CraftingRecipeVisibility.VisibilityMode Mode { get; init; }
    [Set] public bool Invert { get; init; }

    protected override bool IsShown(ITemplateSource view) =>
        TemplateUtilities.StringToCraftingRecipeList(view.Value(RecipeList))
            .Exists(recipe => CraftingRecipeVisibility.Holds(Mode, recipe.GetSatisfaction(Data, ProfileManager.Player))) != Invert;
}
