using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Writes the name of the recipe into the label beside it.</summary>
public sealed class CraftingRecipeText : CraftingRecipeElement
{
    public override void Setup(AssetLoader? loader, CraftingRecipe craftingRecipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source) =>
        Object.Need<Label>().Text = $"{craftingRecipe.Display}";
}
