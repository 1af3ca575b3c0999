using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes its object a button that opens information about the item.</summary>
public sealed class CraftingRecipeItemPopup : CraftingRecipeItemElement
{
    /// <summary>The panels below the item.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string TemplatePrefabIdList { get; set; } = "";

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        var panels = TemplateUtilities.StringToStringList(view.Value(TemplatePrefabIdList));
        Object.GetOrAdd<DarkenButton>().Setup(_ =>
        {
            if (!item.IsKnown) return;
            // The popup replaces the modal that it is opened from.
            NavigationUtil.LeaveModal(this);
            ModalManager.Instance.PushModal(new CraftingRecipeItemPopupModalModel(item, panels));
        });
    }
}
