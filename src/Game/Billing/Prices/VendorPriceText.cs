using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements that show a price of the platform's store in the label beside them, as soon as it is known.</summary>
public abstract class VendorPriceText : TemplateAssetElement
{
    private string? _product;

    public sealed override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var product = ProductOf(view);
        _product = Data.IapProducts.GetValueOrDefault(product ?? "")?.VendorProductId;
        if (product is null) Object.Need<Label>().Text = $"{StoreManager.STORE_PRODUCT_LOADING}";
        else Show();
    }

    /// <summary>
    /// Returns the product; null if all steps of the offer are sold out; empty for an offer that isn't sold for money,
    /// whose label keeps its text.
    /// </summary>
    protected abstract string? ProductOf(ITemplateSource view);

    protected override void OnEnabled()
    {
        StoreManager.Instance.PricesChanged += Show;
        Show();
    }

    protected override void OnDisabled() => StoreManager.Instance.PricesChanged -= Show;

    private void Show()
    {
        if (_product is not null) Object.Need<Label>().Text = StoreManager.Instance.PriceDisplayForVendorProductId(_product);
    }
}
