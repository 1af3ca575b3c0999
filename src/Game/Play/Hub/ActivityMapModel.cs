namespace QV;

[Place("ActivityMap")]
public sealed class ActivityMapModel : SceneModel
{
    public override Scene Scene => Scene.ActivityMap;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => $"{PlaceholderTitles.Map}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.TabButtonsBar;
    public override string NavigationBarContext => "ACTIVITY_MAP";
}
