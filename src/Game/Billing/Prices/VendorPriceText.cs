using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The base of elements that show a price of the platform's store in the label beside them, as soon as it is known.</summary>
public abstract class VendorPriceText : TemplateAssetElement
{
    private string? _product;

    public sealed override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _product = Data.IapProducts.GetValueOrDefault(ProductOf(view) ?? "")?.VendorProductId;
        Show();
    }

    /// <summary>Returns the product, or null for an offer that isn't sold for money; then the label keeps its text.</summary>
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
