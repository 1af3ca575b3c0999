using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Makes the button beside it, if there is one, open a web page. The address may start with "www.".
/// </summary>
public sealed class TemplateExternalLink : TemplateAssetElement
{
    private static readonly string[] Beginnings = ["http://", "https://", "www."];

    [Set, TemplateSymbol(TemplateSymbolType.String)] public string ExternalLink { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Get<DarkenButton>()?.Setup(OnButtonPressed, view.Value(ExternalLink));

    public void OnButtonPressed(object? param)
    {
        if (param is string address && Beginnings.Any(beginning => address.StartsWith(beginning, StringComparison.Ordinal))) URLHelper.OpenURL(address);
    }
}
