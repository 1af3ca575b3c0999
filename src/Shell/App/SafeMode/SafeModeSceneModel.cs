namespace QV;

public sealed class SafeModeSceneModel : SceneModel
{
    public override Scene Scene => Scene.SafeMode;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "SAFE_MODE";
    public override string Title => "Safe Mode";
    public override bool DisableAssetDownloading => true;
}
