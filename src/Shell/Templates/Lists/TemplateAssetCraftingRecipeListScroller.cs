using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class TemplateAssetCraftingRecipeListScroller : AbstractTemplateAssetTableRectScroller
{
    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipeList)] public string RecipeList { get; set; } = "";
    [Set] public CraftingRecipeGateMode Mode { get; set; }

    protected override string ListOfThings => RecipeList;

    protected override Gate2 StateOf(string id) => new() { CraftingRecipe = new([id], Mode) };
}
