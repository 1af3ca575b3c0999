using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lists gates that are used inside of rows. The table beside it is reloaded when one of their events starts or ends.
/// </summary>
public sealed class TemplateAssetTableRectGates : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GatesList)] public string GatesList { get; set; } = "";

    public List<Gate2> Gates { get; private set; } = [];

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Gates = [.. TemplateUtilities.StringToStringList(view.Value(GatesList)).Select(TemplateUtilities.NeedGate)];
}
