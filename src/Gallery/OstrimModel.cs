namespace QV;

/// <summary>The gallery's page of the maker's SDK.</summary>
public sealed class OstrimModel : SceneModel
{
    public override Scene Scene => Scene.DebugScreen;
    public override string SceneFile => "Ostrim";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
    public override Interruptions Interruptions => Interruptions.None;
}
