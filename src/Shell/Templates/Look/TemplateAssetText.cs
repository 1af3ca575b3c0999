using Vantorial.Engine;

namespace QV;

/// <summary>Replaces the symbols in the label beside it: "Only {price} gems".</summary>
public sealed class TemplateAssetText : TemplateAssetElement
{
    private string? _originalText;

    /// <summary>The text of the template, before any replacement.</summary>
    public string OriginalText => _originalText ??= Object.Need<Label>().Text;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var text = ReplaceText(OriginalText, view);
        Object.Need<Label>().Text = text;
    }

    public static string ReplaceText(string format, ITemplateSource view) =>
        TemplateUtilities.SymbolInText().Replace(format, symbol => view.Text(symbol.Value));
}
