using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Conditions that matter inside of rows: the table beside it is filled anew when one of their events begins or ends.</summary>
public sealed class TemplateAssetTableRectGates : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GatesList)] public string GatesList { get; set; } = "";

    public List<Gate2> Gates { get; private set; } = [];

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Gates = [.. TemplateUtilities.StringToStringList(view.Value(GatesList)).Select(TemplateUtilities.NeedGate)];
}
