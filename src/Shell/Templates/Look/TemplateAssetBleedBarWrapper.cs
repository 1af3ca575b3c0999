using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>A view for a bar whose value is set by code.</summary>
public sealed class TemplateAssetBleedBarWrapper : TemplateAssetView<TemplateAssetBleedBarModel>
{
    private static readonly ViewSymbols<TemplateAssetBleedBarModel?> Symbols = new()
    {
        { TemplateSymbolType.Number, "fill.current", static bar => Write(bar is null ? 0 : Util.Clamp(bar.CurrentFill, 0, bar.MaxFill)) },
        { TemplateSymbolType.Number, "fill.max", static bar => Write(bar?.MaxFill ?? 1) },
    };

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);

    private static string Write(float fill) => fill.ToString(CultureInfo.InvariantCulture);
}
