namespace QV;

/// <summary>Tools for developers and support. Players see them when the game won't start.</summary>
public sealed class SafeModeSceneModel : SceneModel
{
    public override Scene Scene => Scene.SafeMode;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "SAFE_MODE";
    public override string Title => "Safe Mode";
    public override bool DisableAssetDownloading => true;
}
