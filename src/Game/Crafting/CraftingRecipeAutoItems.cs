using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes a view for each ingredient, or for each highlighted item. A layout group beside it arranges them.</summary>
public sealed class CraftingRecipeAutoItems : CraftingRecipeElement
{
    private readonly List<CraftingRecipeItemView> _views = [];

    [Set] public CraftingRecipeItemElement.Type Type { get; init; }

    /// <summary>The object below this one that is copied for each item.</summary>
    [Set] public required CraftingRecipeItemView ItemView { get; init; }

    public override void Setup(AssetLoader? loader, CraftingRecipe craftingRecipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source)
    {
        foreach (var oldView in _views) oldView.Live()?.Object.Destroy();
        _views.Clear();
        var count = (Type == CraftingRecipeItemElement.Type.Highlighted ? craftingRecipe.HighlightedIds : craftingRecipe.IngredientIds).Count;
        for (var i = 1; i <= count; i++)
        {
            var item = ItemView.Object.Copy(Object).Need<CraftingRecipeItemView>();
            (item.Index, item.Type) = (i, Type);
            item.Setup(loader, craftingRecipe, satisfaction, view, source);
            _views.Add(item);
        }
    }

    /// <summary>Index 0 hides the original.</summary>
    protected override void OnCreated()
    {
        ItemView.Index = 0;
        ItemView.Object.Active = false;
    }
}
