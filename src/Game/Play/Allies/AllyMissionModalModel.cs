namespace QV;

/// <summary>The progress of an ally's mission, or its rewards.</summary>
public sealed class AllyMissionModalModel(string allyMissionId) : SceneModel
{
    public string AllyMissionId => allyMissionId;

    public override Scene Scene => Scene.AllyMissionModal;
    public override bool IsModal => true;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
    public override string AnalyticsDetails =>
        $"{AllyMissionId}_{(AllyMissionManager.Instance.IsAllyMissionCompleted(AllyMissionId) ? "completed" : "in-progress")}";
}
