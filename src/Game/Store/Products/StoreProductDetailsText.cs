using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Writes the details of a product into the label beside it, or how far a recurring product is that the player has.</summary>
public sealed class StoreProductDetailsText : TemplateAssetElement<StoreProduct>, IUpdate
{
    private StoreProduct? _product;
    private (bool IsActive, bool IsClaimable, int Remaining)? _shown;

    /// <summary>While an instalment is due: {0} is its number, {1} the number of all.</summary>
    [Set] public string ClaimableFormat { get; set; } = "";

    /// <summary>{0} is the number of instalments left, {1} the number of all, {2} is "s" for several.</summary>
    [Set] public string ClaimedFormat { get; set; } = "";

    /// <summary>After the last instalment, if the product is still sold: {0} is its name.</summary>
    [Set] public string LapsedFormat { get; set; } = "";

    public override void Setup(StoreProduct? model, AssetLoader? loader, ITemplateSource view)
    {
        (_product, _shown) = (model, null);
        Update();
    }

    public void Update()
    {
        if (_product is not { StoreProductId: var id } product) return;
        var owned = product.Recurring ? RecurringProductUtil.GetPurchasedRecurringProduct(id) : null;
        var state = (RecurringProductUtil.IsProductActive(id), RecurringProductUtil.IsProductClaimable(id),
            owned is null ? 0 : RecurringProductUtil.GetEstimatedRemainingClaims(owned));
        if (state == _shown) return;
        _shown = state;
        var (isActive, isClaimable, remaining) = state;
        Object.Need<Label>().Text = owned is null ? $"{product.Details}"
            : !isActive ? LapsedFormat != "" && RecurringProductUtil.IsProductAvailable(id) ? Fill(LapsedFormat, $"{product.Display}") : $"{product.Details}"
            : isClaimable && ClaimableFormat != "" ? Fill(ClaimableFormat, product.RecurringCount - remaining + 1, product.RecurringCount)
            : Fill(ClaimedFormat, remaining, product.RecurringCount, remaining > 1 ? "s" : "");
    }

    private static string Fill(string format, params object[] values) => LocalizedString.CreateString(format).Format(values);
}
