namespace QV;

/// <summary>Never returned to, and gone only when the next screen is there.</summary>
public sealed class LoadingSceneModel : SceneModel
{
    public LoadingSceneModel() => (DeferredTransition, RemoveFromStack) = (true, true);

    public override Scene Scene => Scene.LoadingScreen;
    public override ChromeLayout ChromeLayout => ChromeLayout.StatusBarHidden | ChromeLayout.StatusBarBackgroundHidden;
    public override bool DisableAssetDownloading => true;
    public override Interruptions Interruptions => Interruptions.None;

    /// <summary>Seconds, for a game that begins anew.</summary>
    public float StartUpDelay { get; set; }
}
