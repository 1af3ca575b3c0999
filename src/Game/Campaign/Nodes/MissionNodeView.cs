using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a mission in all elements below it.</summary>
public sealed class MissionNodeView : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Mission)] public string MissionId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        MissionNodeElement.SetupAll(this, Data.Missions.Need(view.Value(MissionId)), assetLoader, source);
}
