using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>The confirmation screen for sending an ally.</summary>
public sealed class AllyMissionPrepModel(SocialBasicInfo ally, string allyMissionId) : SceneModel
{
    public SocialBasicInfo Ally => ally;
    public string AllyMissionId => allyMissionId;
    public AllyMission AllyMission => ConfigManager.Data.AllyMissions[AllyMissionId];

    public override Scene Scene => Scene.AllyMissionPrep;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "ALLYMISSIONPREP";
    public override string AnalyticsDetails => $"{AllyMissionId}_tuid";
    public override string AnalyticsDetailsTuid => Ally.GamerId;
    public override bool IsOver => !ConfigManager.Data.AllyMissions.ContainsKey(AllyMissionId);
}
