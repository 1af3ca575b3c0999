namespace QV;

public sealed class DebugTimeTravelModel : SceneModel
{
    /// <summary>Whether there is no session yet. The chosen time then takes effect at the next start.</summary>
    public bool SafeMode { get; init; }

    public override Scene Scene => Scene.DebugTimeTravel;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "DEBUG_TIME_TRAVEL";
    public override string Title => "DEBUG TIME TRAVEL";
}
