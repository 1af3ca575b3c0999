using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one recipe with the recipe elements below.</summary>
public sealed class CraftingRecipeView : TemplateAssetElement
{
    private AssetLoader? _loader;
    private ITemplateSource? _view;
    private Component? _source;
    private string? _forcedIngredientId;

    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipe)] public string CraftingRecipeId { get; set; } = "";

    /// <summary>A refresh keeps the ingredient that the host has chosen.</summary>
    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_loader, _view, _source) = (assetLoader, view, source);
        ReSetup(_forcedIngredientId);
    }

    /// <param name="forcedIngredientId">The profile id of the hero or relic that is crafted with, or null for any.</param>
    public void ReSetup(string? forcedIngredientId)
    {
        _forcedIngredientId = forcedIngredientId;
        if (_view is null) return;
        var recipe = Data.CraftingRecipes.Need(_view.Value(CraftingRecipeId));
        CraftingRecipeElement.SetupAll(Object, _loader, recipe, recipe.GetSatisfaction(Data, ProfileManager.Player, forcedIngredientId), _view, _source!);
    }

    /// <param name="index">Counted from 1.</param>
    public IEnumerable<CraftingRecipeItemView> GetCraftingRecipeItemViews(CraftingRecipeItemElement.Type type, int index) =>
        Object.GetAllBelow<CraftingRecipeItemView>(inactiveToo: true).Where(item => item.Type == type && item.Index == index);

    /// <inheritdoc cref="GetCraftingRecipeItemViews"/>
    public T? FindCraftingRecipeItemElement<T>(CraftingRecipeItemElement.Type type, int index) where T : CraftingRecipeItemElement =>
        Object.GetAllBelow<CraftingRecipeItemView>().Find(item => item.Type == type && item.Index == index)?.Object.GetBelow<T>();
}
