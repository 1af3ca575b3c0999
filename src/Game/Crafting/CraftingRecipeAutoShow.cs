using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a message when a recipe becomes craftable, once for each recipe and player.</summary>
public sealed class CraftingRecipeAutoShow : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipe)] public string CraftingRecipeId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.PopupMessage)] public string PopupMessageId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        // The player is busy, maybe with this very recipe.
        if (ModalManager.Instance.ModalIsActive && Object.GetAbove<IModalController>() is null) return;
        var (recipe, player, settings) = (Data.CraftingRecipes.Need(view.Value(CraftingRecipeId)), ProfileManager.Player, ServerAddress.Current.Settings);
        var shown = $"craftable_{player.BasicInfo?.GamerId}_{recipe.CraftingRecipeId}";
        if (settings.Has(shown) || !recipe.GetSatisfaction(Data, player).Craftable) return;
        settings.Set(shown, 1);
        ShowMessage(view.Value(PopupMessageId));
    }

    private void ShowMessage(string id)
    {
        NavigationUtil.LeaveModal(this);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo, $"{Scene.PopupMessageModal}", id);
        ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
    }
}
