namespace QV;

[Place("MainMenu")]
public sealed class MainMenuSceneModel : SceneModel
{
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Home;
    public override Scene Scene => Scene.MainMenu;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.TabButtonsBar;
}
