using QV.Config;

namespace QV;

[Place("ActivityMap")]
public sealed class ActivityMapModel : SceneModel
{
    private static readonly LocalizedString ACTIVITY_MAP_TITLE = LocalizedString.Create("ACTIVITY_MAP_TITLE", "Map");

    public override Scene Scene => Scene.ActivityMap;
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override string Title => $"{ACTIVITY_MAP_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.TabButtonsBar;
    public override string NavigationBarContext => "ACTIVITY_MAP";
}
