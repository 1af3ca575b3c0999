using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Provides the prizes of a wheel to the code that turns it.</summary>
public sealed class TemplateAssetWheel : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.GenericCard)] public string TemplateList { get; set; } = "";

    public IReadOnlyList<string> ItemIds { get; private set; } = [];

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        ItemIds = TemplateUtilities.StringToStringList(view.Value(TemplateList));
}
