using QV.Config;

namespace QV;

[Place("Settings")]
public sealed class SettingsSceneModel : SceneModel
{
    private static readonly LocalizedString SETTINGS_HEADER = LocalizedString.Create("SETTINGS_HEADER", "SETTINGS");

    public override Scene Scene => Scene.Settings;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "SETTINGS";
    public override string Title => $"{SETTINGS_HEADER}";
}
