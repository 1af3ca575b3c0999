using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it craft all recipes of a list that can be crafted.</summary>
public sealed class CraftingRecipeListCraftButton : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipeList)] public string RecipeList { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var recipes = TemplateUtilities.StringToCraftingRecipeList(view.Value(RecipeList));
        var button = Object.Need<DarkenButton>();
        button.Disabled = !recipes.Exists(CanCraft);
        button.Setup(_ => CraftingUtil.CraftAll(recipes.FindAll(CanCraft), this), null, nameof(CraftingRecipeListCraftButton));
    }

    private static bool CanCraft(CraftingRecipe recipe) => CraftingRecipeButton.CanCraft(recipe.GetSatisfaction(Data, ProfileManager.Player));
}
