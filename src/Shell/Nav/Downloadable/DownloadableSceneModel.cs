using QV.Config;

namespace QV;

/// <summary>A screen that is defined in the configuration: its content and the chrome around it.</summary>
public sealed class DownloadableSceneModel : SceneModel
{
    public string DownloadableSceneId { get; }

    public override Scene Scene => Scene.DownloadableScene;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout { get; }
    public override NavigationBarLayout NavigationBarLayout { get; }
    public override string NavigationBarContext => $"DOWNLOADABLE_SCENE_{DownloadableSceneId}";

    /// <summary>It belongs to the tab on which it was opened.</summary>
    public override bool IsKeptByTab => true;

    public override string AnalyticsDetails => DownloadableSceneId;

    /// <exception cref="KeyNotFoundException">The configuration has no such screen. Use <see cref="For"/> to check
    /// first.</exception>
    public DownloadableSceneModel(string downloadableSceneId)
    {
        DownloadableSceneId = downloadableSceneId;
        var dlc = ConfigManager.Data.DownloadableScenes[downloadableSceneId];
        if (dlc.ShowHud) ChromeLayout |= ChromeLayout.GamerHudBar;
        if (dlc.ShowTab) ChromeLayout |= ChromeLayout.TabButtonsBar;
        if (!dlc.ShowNav) return;
        ChromeLayout |= ChromeLayout.NavigationBar;
        NavigationBarLayout = dlc.CurrencyIds.Count > 0 ? NavigationBarLayout.TitleAndCurrencies
            : !IsEmpty(dlc.Subtitle) ? NavigationBarLayout.TitleAndSubtitle
            : !IsEmpty(dlc.Title) ? NavigationBarLayout.TitleOnly : NavigationBarLayout.None;
    }

    /// <returns>Null if the configuration doesn't contain the screen.</returns>
    [Place("DownloadableScene")]
    public static DownloadableSceneModel? For(string id) => Exists(id) ? new(id) : null;

    public override bool IsOver => !Exists(DownloadableSceneId);

    private static bool Exists(string id) =>
        ConfigManager.Data.DownloadableScenes.TryGetValue(id, out var scene) && ConfigManager.Data.Assets.ContainsKey(scene.AssetId);

    private static bool IsEmpty(LocalizedString text) => string.IsNullOrEmpty(text.ToString());
}
