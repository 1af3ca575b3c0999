using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it craft the recipe.</summary>
public sealed class CraftingRecipeButton : CraftingRecipeElement
{
    private string? _forcedIngredientId;

    public override void Setup(AssetLoader? loader, CraftingRecipe craftingRecipe, CraftingRecipe.Satisfaction satisfaction,
        ITemplateSource view, Component source)
    {
        _forcedIngredientId = satisfaction.ForcedIngredientId;
        var button = Object.Need<DarkenButton>();
        button.Disabled = !CanCraft(satisfaction);
        button.Setup(_ => OnClick(craftingRecipe));
    }

    internal static bool CanCraft(CraftingRecipe.Satisfaction satisfaction) => satisfaction is { Craftable: true, AvailableAndUnlocked: true };

    /// <summary>The profile may have changed since the button was set up.</summary>
    private void OnClick(CraftingRecipe recipe)
    {
        if (CanCraft(recipe.GetSatisfaction(ConfigManager.Data, ProfileManager.Player, _forcedIngredientId)))
            CraftingUtil.Craft(recipe, _forcedIngredientId, this);
    }
}
