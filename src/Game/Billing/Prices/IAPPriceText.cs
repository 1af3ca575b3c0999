using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class IAPPriceText : VendorPriceText
{
    [Set, TemplateSymbol(TemplateSymbolType.IAPProduct)] public string IapProductId { get; set; } = "";

    protected override string? ProductOf(ITemplateSource view) => view.Value(IapProductId);
}
