namespace QV;

public sealed class DebugTimeTravelModel : SceneModel
{
    /// <summary>There is no session yet: the chosen time counts from the next start on.</summary>
    public bool SafeMode { get; init; }

    public override Scene Scene => Scene.DebugTimeTravel;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "DEBUG_TIME_TRAVEL";
    public override string Title => "DEBUG TIME TRAVEL";
}
