using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a mission in all elements below it.</summary>
public sealed class MissionNodeView : TemplateAssetElement
{
    [Set, TemplateSymbol(TemplateSymbolType.Mission)] public string MissionId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var mission = Data.Missions.Need(view.Value(MissionId));
        foreach (var element in Object.GetAllBelow<MissionNodeElement>(inactiveToo: true)) element.Setup(mission, assetLoader, source);
    }
}
