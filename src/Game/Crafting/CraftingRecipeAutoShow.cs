using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a message once when a recipe becomes craftable.</summary>
public sealed class CraftingRecipeAutoShow : TemplateAssetElement
{
    private bool _wasCraftable;

    [Set, TemplateSymbol(TemplateSymbolType.CraftingRecipe)] public string CraftingRecipeId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.StringPrimitive)] public string PopupMessageId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var wasCraftable = _wasCraftable;
        _wasCraftable = Data.CraftingRecipes.Need(view.Value(CraftingRecipeId)).GetSatisfaction(Data, ProfileManager.Player!).Craftable;
        if (!_wasCraftable || wasCraftable) return;
        NavigationUtil.LeaveModal(this);
        var id = view.Value(PopupMessageId);
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo, $"{Scene.PopupMessageModal}", id);
        ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
    }
}
