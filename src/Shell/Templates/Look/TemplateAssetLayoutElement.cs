using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sets the sizes of the layout element beside it. An empty text keeps the template's size; -1 sets none.
/// </summary>
public sealed class TemplateAssetLayoutElement : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Float)] public string MinWidth { get; set; } = "-1";
    [Set, TemplateSymbol(TemplateSymbolType.Float)] public string MinHeight { get; set; } = "-1";
    [Set, TemplateSymbol(TemplateSymbolType.Float)] public string PreferredWidth { get; set; } = "-1";
    [Set, TemplateSymbol(TemplateSymbolType.Float)] public string PreferredHeight { get; set; } = "-1";
    [Set, TemplateSymbol(TemplateSymbolType.Float)] public string FlexibleWidth { get; set; } = "-1";
    [Set, TemplateSymbol(TemplateSymbolType.Float)] public string FlexibleHeight { get; set; } = "-1";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string LayoutPriority { get; set; } = "1";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        float Size(string symbol, float authored) => view.Value(symbol) is { Length: > 0 } text ? Util.ParseFloat(text) : authored;

        var element = Object.Need<LayoutElement>();
        element.MinWidth = Size(MinWidth, element.MinWidth);
        element.MinHeight = Size(MinHeight, element.MinHeight);
        element.PreferredWidth = Size(PreferredWidth, element.PreferredWidth);
        element.PreferredHeight = Size(PreferredHeight, element.PreferredHeight);
        element.FlexibleWidth = Size(FlexibleWidth, element.FlexibleWidth);
        element.FlexibleHeight = Size(FlexibleHeight, element.FlexibleHeight);
        element.Priority = view.Number(LayoutPriority, ifEmpty: element.Priority);
    }
}
