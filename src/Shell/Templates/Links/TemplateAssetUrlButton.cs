using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the button beside it open a web page.</summary>
public sealed class TemplateAssetUrlButton : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.URL)] public string Url { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<DarkenButton>().Setup(OnButtonPressed, view.Value(Url));

    public void OnButtonPressed(object? param) => URLHelper.OpenURL(param as string);
}
