using Vantorial.Engine;

namespace QV;

/// <summary>The price of the product that the label's text names: "{item.iapPrice}".</summary>
public sealed class IAPPriceText : VendorPriceText
{
    private string? _originalText;

    /// <summary>The text of the template, before any replacement.</summary>
    public string OriginalText => _originalText ??= Object.Need<Label>().Text;

    protected override string ProductOf(ITemplateSource view)
    {
        var product = TemplateAssetText.ReplaceText(OriginalText, view);
        if (product == "") Object.Need<Label>().Text = "";
        return product;
    }
}
