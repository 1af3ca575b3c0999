namespace QV;

[Place("Settings")]
public sealed class SettingsSceneModel : SceneModel
{
    public override Scene Scene => Scene.Settings;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "SETTINGS";
}
