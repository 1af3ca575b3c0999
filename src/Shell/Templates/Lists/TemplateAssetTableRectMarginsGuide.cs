using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets the margins of the table beside it, and whether its headers are sticky. Invalid numbers keep the template's margins.</summary>
public sealed class TemplateAssetTableRectMarginsGuide : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string LeftMargin { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string RightMargin { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string TopMargin { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string BottomMargin { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string SectionSpacing { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string ItemSpacing { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string LineSpacing { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Flag)] public string StickyHeaders { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        float Size(string symbol, float authored) => Util.ParseFloat(view.Value(symbol)) is var size && float.IsFinite(size) ? size : authored;

        var table = Object.Need<TableRect>();
        table.LeftMargin = Size(LeftMargin, table.LeftMargin);
        table.RightMargin = Size(RightMargin, table.RightMargin);
        table.TopMargin = Size(TopMargin, table.TopMargin);
        table.BottomMargin = Size(BottomMargin, table.BottomMargin);
        table.SectionSpacing = Size(SectionSpacing, table.SectionSpacing);
        table.ItemSpacing = Size(ItemSpacing, table.ItemSpacing);
        table.LineSpacing = Size(LineSpacing, table.LineSpacing);
        table.StickyHeaders = view.Flag(StickyHeaders);
    }
}
