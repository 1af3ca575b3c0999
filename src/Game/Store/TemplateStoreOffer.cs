using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows an item of a store in the <see cref="StoreOfferView"/> beside it: the first step of its chain that isn't sold
/// out, or else the last one. Updates it when the store or the item changes.
/// </summary>
public abstract class TemplateStoreOffer : TemplateAssetElement, ITemplateAssetElementRefresh
{
    private StoreInventoryItem? _item;

    /// <summary>Shows the item itself, even if it is sold out.</summary>
    [Set] public bool DisableStepUp { get; set; }

    public DateTime NextRefreshTime { get; private set; } = DateTime.MaxValue;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _item = FindItem(view);
        Refresh();
    }

    public void Refresh()
    {
        var shown = DisableStepUp || _item is null ? _item : StepToShow(_item);
        Object.Need<StoreOfferView>().Setup(shown);
        NextRefreshTime = DateTime.MaxValue;
        if (shown is null || !Data.Stores.TryGetValue(shown.StoreId, out var store)) return;
        var (storeChange, tileChange) = (StoreUtil.TimeIn(StoreUtil.GetSecondsToNextRefreshStoreItems(store, [_item!])), StoreUtil.FindNextChange(shown));
        NextRefreshTime = storeChange < tileChange ? storeChange : tileChange;
    }

    protected abstract StoreInventoryItem? FindItem(ITemplateSource view);

    /// <summary>Returns the first step that isn't sold out, or else the last one.</summary>
    private static StoreInventoryItem StepToShow(StoreInventoryItem step)
    {
        HashSet<string> seen = [step.OfferId];
        while (step.AvailableInventory <= 0 && step.GetStepUp() is { } next && seen.Add(next.OfferId)) step = next;
        return step;
    }
}
