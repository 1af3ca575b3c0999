namespace QV;

/// <summary>The base of main screens, which show all bars.</summary>
public abstract class PlaceModel(Scene scene, string navigationBarContext, NavigationBarLayout navigationBarLayout = NavigationBarLayout.TitleOnly) : SceneModel
{
    public override Scene Scene => scene;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => navigationBarLayout;
    public override string NavigationBarContext => navigationBarContext;
}
