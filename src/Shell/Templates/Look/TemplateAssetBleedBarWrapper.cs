using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>A view for a bar whose value is set by code.</summary>
public sealed class TemplateAssetBleedBarWrapper : TemplateAssetView<TemplateAssetBleedBarModel>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.Number, "fill.current");
        addImplicit(TemplateSymbolType.Number, "fill.max");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var (current, max) = Model is { } bar ? (Util.Clamp(bar.CurrentFill, 0, bar.MaxFill), bar.MaxFill) : (0, 1);
        replacements.Add("fill.current", current.ToString(CultureInfo.InvariantCulture));
        replacements.Add("fill.max", max.ToString(CultureInfo.InvariantCulture));
    }
}
