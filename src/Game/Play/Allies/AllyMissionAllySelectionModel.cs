using QV.Config;

namespace QV;

/// <summary>The choice of an ally for a mission.</summary>
public sealed class AllyMissionAllySelectionModel(string allyMissionId) : AllySelectionModel
{
    public string AllyMissionId => allyMissionId;
    public AllyMission AllyMission => ConfigManager.Data.AllyMissions[AllyMissionId];

    public override Scene Scene => Scene.AllyMissionAllySelection;
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "ALLYMISSION_ALLYSELECT";
    public override string AnalyticsDetails => AllyMissionId;
    public override bool IsOver => !ConfigManager.Data.AllyMissions.ContainsKey(AllyMissionId);
}
