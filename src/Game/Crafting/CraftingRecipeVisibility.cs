using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the recipe is in a certain state.</summary>
public sealed class CraftingRecipeVisibility : CraftingRecipeElement
{
    public enum VisibilityMode { Craftable, NotCraftable, Crafted, NotCrafted, Available, NotAvailable }

    [Set] public VisibilityMode Mode { get; init; }

    public override void Setup(AssetLoader? loader, CraftingRecipe craftingRecipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source) =>
        Object.Active = Holds(Mode, satisfaction);

    internal static bool Holds(VisibilityMode mode, CraftingRecipe.Satisfaction satisfaction) => mode switch
    {
        VisibilityMode.Craftable => satisfaction.Craftable,
        VisibilityMode.NotCraftable => !satisfaction.Craftable,
        VisibilityMode.Crafted => satisfaction.Crafted,
        VisibilityMode.NotCrafted => !satisfaction.Crafted,
        VisibilityMode.Available => satisfaction.Available,
        VisibilityMode.NotAvailable => !satisfaction.Available,
        _ => false,
    };
}
