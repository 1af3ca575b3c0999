namespace QV;

/// <summary>
/// Stands for any screen or modal, but shows a sample. So tests of the navigation don't depend on the features.
/// </summary>
/// <param name="details">Identifies the screen among others of the same scene.</param>
public class SamplePlaceModel(Scene scene, string details = "") : SceneModel
{
    public override Scene Scene => scene;
    public override string SceneFile => IsModal ? "SampleModal" : "SampleScreen";
    public override bool IsModal => $"{scene}".EndsWith("Modal", StringComparison.Ordinal);
    public override string AnalyticsDetails => details;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => details == "" ? ChromeLayout.GamerHudBar | ChromeLayout.TabButtonsBar : ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => $"{scene}";
}
