using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class TabElement : Component
{
    /// <summary>The template symbol of its tab.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.String)] public required string TabLabel { get; set; }

    public string LabelIn(ITemplateSource view) => view.GetReplacement(TabLabel, isString: true);

    public abstract void Setup(AssetLoader? loader, ITemplateSource view, Component source, TabView tabView, string selectedTab);
}
