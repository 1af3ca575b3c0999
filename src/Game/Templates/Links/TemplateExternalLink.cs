using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it, if there is one, open a web page. "www." is enough.</summary>
public sealed class TemplateExternalLink : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string ExternalLink { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => Get<DarkenButton>()?.Setup(OnButtonPressed, view.Value(ExternalLink));

    public void OnButtonPressed(object? param)
    {
        var address = param as string ?? "";
        if (address.StartsWith("www.", StringComparison.Ordinal)) address = $"https://{address}";
        if (address.StartsWith("http://", StringComparison.Ordinal) || address.StartsWith("https://", StringComparison.Ordinal)) World.Service<Device>().OpenAddress(address);
    }
}
