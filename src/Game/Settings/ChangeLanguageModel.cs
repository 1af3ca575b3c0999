namespace QV;

[Place("ChangeLanguage")]
public sealed class ChangeLanguageModel : SceneModel
{
    public override Scene Scene => Scene.ChangeLanguage;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "LANGUAGE SETTINGS";
}
