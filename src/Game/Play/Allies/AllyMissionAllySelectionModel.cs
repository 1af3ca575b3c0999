using QV.Config;

namespace QV;

/// <summary>The choice of an ally for a mission.</summary>
public sealed class AllyMissionAllySelectionModel(string allyMissionId) : SceneModel
{
    /// <summary>The order and the filters of the list. Null until the screen is first laid out.</summary>
    public CardFilterSpec? HeroSortSpec { get; set; }

    public string AllyMissionId => allyMissionId;
    public AllyMission AllyMission => ConfigManager.Data.AllyMissions[AllyMissionId];

    public override Scene Scene => Scene.AllyMissionAllySelection;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "ALLYMISSION_ALLYSELECT";
    public override string AnalyticsDetails => AllyMissionId;
}
