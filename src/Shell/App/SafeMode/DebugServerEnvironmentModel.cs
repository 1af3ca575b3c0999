namespace QV;

public sealed class DebugServerEnvironmentModel : SceneModel
{
    public override Scene Scene => Scene.DebugServerEnvironment;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "DEBUG SERVER ENVIRONMENT";
    public override string Title => "DEBUG SERVER ENVIRONMENT";
}
