using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows one aspect of a recipe, below a view or list view that knows the recipe.</summary>
public abstract class CraftingRecipeElement : Component
{
    /// <param name="view">Provides the symbols of the template.</param>
    /// <param name="source">The object that the template belongs to.</param>
    public abstract void Setup(AssetLoader? loader, CraftingRecipe craftingRecipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source);

    /// <summary>Sets up all elements below an object. One that fails is logged and doesn't affect the others.</summary>
    internal static void SetupAll(SceneObject container, AssetLoader? loader, CraftingRecipe recipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source)
    {
        foreach (var element in container.GetAllBelow<CraftingRecipeElement>(inactiveToo: true))
        {
            // An earlier element may have destroyed it.
            if (!element.IsAlive()) continue;
            try { element.Setup(loader, recipe, satisfaction, view, source); }
            catch (Exception error) { TemplateUtilities.Complain(view, element, error); }
        }
    }
}
