namespace QV;

/// <summary>Never kept in the navigation history, and removed only once the next screen is ready.</summary>
public sealed class LoadingSceneModel : SceneModel
{
    public LoadingSceneModel() => (DeferredTransition, RemoveFromStack) = (true, true);

    public override Scene Scene => Scene.LoadingScreen;
    public override ChromeLayout ChromeLayout => ChromeLayout.StatusBarHidden | ChromeLayout.StatusBarBackgroundHidden;
    public override bool DisableAssetDownloading => true;
    public override Interruptions Interruptions => Interruptions.None;

    /// <summary>In seconds. Used when the game restarts.</summary>
    public float StartUpDelay { get; set; }
}
