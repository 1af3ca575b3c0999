using Vantorial.Engine;

namespace QV;

/// <summary>Fills the symbols in the label beside it: "Only {price} gems".</summary>
public sealed class TemplateAssetText : TemplateAssetElement
{
    private string? _originalText;

    /// <summary>As the template was written, whatever the label shows by now.</summary>
    public string OriginalText => _originalText ??= Object.Need<Label>().Text;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var text = ReplaceText(OriginalText, view);
        Object.Need<Label>().Text = text;
    }

    public static string ReplaceText(string format, ITemplateSource view) => TemplateUtilities.SymbolInText().Replace(format, symbol => view.Text(symbol.Value));
}
