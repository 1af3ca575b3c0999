using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class PopupMessagePlayAllyMissionButton : PopupMessagePlaceButton
{
    [Set, TemplateSymbol(TemplateSymbolType.AllyMission)] public string AllyMissionId { get; set; } = "";

    protected override string Subject => AllyMissionId;
    protected override SceneModel? PlaceOf(string subject) =>
        ConfigManager.Data.AllyMissions.ContainsKey(subject) ? new AllyMissionAllySelectionModel(subject) : null;
}
