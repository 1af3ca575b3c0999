using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a message once when a recipe becomes craftable.</summary>
public sealed class CraftingRecipeAutoShow : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipe)] public string CraftingRecipeId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.PopupMessage)] public string PopupMessageId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        // The player is busy, maybe with this very recipe.
        if (ModalManager.Instance.ModalIsActive && Object.GetAbove<IModalController>() is null) return;
        var recipe = Data.CraftingRecipes.Need(view.Value(CraftingRecipeId));
        // The player may have closed the message, and then come back to the screen.
        var announced = World.Service<Announced>().RecipeIds;
        if (!recipe.GetSatisfaction(Data, ProfileManager.Player!).Craftable) announced.Remove(recipe.CraftingRecipeId!);
        else if (announced.Add(recipe.CraftingRecipeId!)) ShowMessage(view.Value(PopupMessageId));
    }

    private void ShowMessage(string id)
    {
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo, $"{Scene.PopupMessageModal}", id);
        ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
    }

    /// <summary>The craftable recipes whose message was shown.</summary>
    private sealed class Announced
    {
        public HashSet<string> RecipeIds { get; } = [];
    }
}
