using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets the corner colours of the label beside it: "#ffe88a, #ffe88a, #e08a1e, #e08a1e".</summary>
public sealed class TemplateAssetTextGradient : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.FontGradient)] public string FontGradientString { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => StringToGradient(view.Value(FontGradientString));

    public void StringToGradient(string text) => Object.Need<Label>().Gradient = Util.StringToGradient(text);

    public string GradientToString() => Object.Need<Label>().Gradient is { } gradient ? Util.GradientToString(gradient) : "";
}
