using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one ingredient or highlighted item of a recipe with the item elements below. Hides if the recipe has fewer.</summary>
public sealed class CraftingRecipeItemView : CraftingRecipeElement
{
    [Set] public CraftingRecipeItemElement.Type Type { get; set; }

    /// <summary>Counted from 1.</summary>
    [Set] public int Index { get; set; } = 1;

    public override void Setup(AssetLoader? loader, CraftingRecipe craftingRecipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source)
    {
        var item = CraftingRecipeItemElement.Item.Of(craftingRecipe, satisfaction, Type, Index - 1);
        Object.Active = item is not null;
        if (item is not null) CraftingRecipeItemElement.SetupAll(Object, loader, item, view, source);
    }
}
