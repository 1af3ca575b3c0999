using QV.Config;

namespace QV;

[Place("ChangeLanguage")]
public sealed class ChangeLanguageModel : SceneModel
{
    private static readonly LocalizedString LANGUAGE_SETTINGS_NAVBAR = LocalizedString.Create("LANGUAGE_SETTINGS_NAVBAR", "LANGUAGE SETTINGS");

    public override Scene Scene => Scene.ChangeLanguage;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "LANGUAGE SETTINGS";
    public override string Title => $"{LANGUAGE_SETTINGS_NAVBAR}";
}
