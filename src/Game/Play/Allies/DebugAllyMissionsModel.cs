namespace QV;

/// <summary>Lists all missions for allies, for developers.</summary>
public sealed class DebugAllyMissionsModel : SceneModel
{
    public override Scene Scene => Scene.DebugAllyMissions;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.SingleColor();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "DEBUG_ALLY_MISSIONS";
    public override string Title => "DEBUG ALLY MISSIONS";
}
