using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a screen that is defined in the configuration: one template, scrolling or fixed.</summary>
public sealed class DownloadableSceneController : SceneController<DownloadableSceneModel>
{
    /// <summary>The distance of content that doesn't scroll from the tabs.</summary>
    private const float TabMargin = 18;

    private SceneObject? _contentInstance, _infoButton;
    private DownloadableScene _dlc = null!;
    private bool _setupComplete;
    private int _lastUsedConfig = -1;
    private Routine? _refreshRoutine;

    [Set] public required QKScrollRect ScrollRect { get; init; }

    /// <summary>The parent of content that doesn't scroll.</summary>
    [Set] public required LayoutRect NonScrollArea { get; init; }

    [Set] public required string InfoButtonTemplate { get; init; }

    public override SceneModel DebugSceneModel() =>
        new DownloadableSceneModel(ConfigManager.Data.DownloadableScenes.Keys.ElementAt(World.Random.Next(ConfigManager.Data.DownloadableScenes.Count)));

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        var data = ConfigManager.Data;
        _dlc = data.DownloadableScenes[Model.DownloadableSceneId];
        RefreshAssetLoader.AddSync<ObjectTemplate>(data.Assets[_dlc.AssetId]);
        TemplateUtilities.PrefetchAssets(RefreshAssetLoader, _dlc.TemplatePrefetch);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _lastUsedConfig = ConfigManager.Rev;
        if (!RefreshAssetLoader.Done) yield return RefreshAssetLoader.WaitForLoad();
        yield return RefreshLayout();
        StartRoutine(SetupTutorial());
    }

    public override IEnumerator RefreshLayout()
    {
        LoadDLC();
        SetupNavigationAndContent();
        RestoreScrollPosition();
        yield break;
    }

    public override void ControllerDidAppear() => _setupComplete = true;

    public override void OnRefresh(object? param)
    {
        if (!_setupComplete) return;
        if (_lastUsedConfig != ConfigManager.Rev)
        {
            _refreshRoutine?.Stop();
            _refreshRoutine = StartRoutineFast(RefreshAssetsAndLayout());
        }
        // A new release that is still loading shows the changes too.
        else if (_refreshRoutine is not { Ended: false }) SetupNavigationAndContent();
        _lastUsedConfig = ConfigManager.Rev;
    }

    public override void ConfigChanged() => OnRefresh(null);

    public override IEnumerator SetupTutorial()
    {
        yield return base.SetupTutorial();
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
    }

    /// <summary>Replaces the content with a new instance.</summary>
    private void LoadDLC()
    {
        if (_contentInstance.IsAlive())
        {
            SaveScrollPosition();
            foreach (var recycler in _contentInstance.GetAllBelow<ITemplateAssetElementRecycler>(inactiveToo: true)) recycler.Recycle();
            _contentInstance.SetParent(null);
            _contentInstance.Destroy();
        }
        ScrollRect.Object.Active = _dlc.Scrollable;
        NonScrollArea.OffsetMin = new(0, _dlc.ShowTab ? TabMargin : 0);
        _contentInstance = RefreshAssetLoader.GetIdSync<ObjectTemplate>(_dlc.AssetId)?.Make(_dlc.Scrollable ? ScrollRect.Content.Object : NonScrollArea.Object);
    }

    private void SetupNavigationAndContent()
    {
        if (Model.NavigationBarLayout != NavigationBarLayout.None) SetupNavigationBar(NavigationBar);
        if (_contentInstance.Live()?.Get<TemplateAssetView>() is not { } view) return;
        view.AnalyticsInfo = Model.DownloadableSceneId;
        view.Setup(RefreshAssetLoader, _dlc.TemplateIds);
    }

    private void SetupNavigationBar(NavigationBar bar)
    {
        bar.SetupNavigationItems(OnBackButtonPressed, _dlc.Title.ToString(), _dlc.Subtitle.ToString());
        if (_dlc.CurrencyIds.Count > 0) bar.CurrenciesLayout.LoadCurrencies(_dlc.CurrencyIds);
        var hasInfo = !string.IsNullOrEmpty(_dlc.InfoSceneLocation);
        if (hasInfo && !_infoButton.IsAlive())
        {
            _infoButton = bar.RightContainer.Make(InfoButtonTemplate);
            _infoButton.Need<DarkenButton>().Setup(OnInfoButtonPressed);
        }
        if (_infoButton.IsAlive()) _infoButton.Active = hasInfo;
    }

    private void OnBackButtonPressed(object? param) => SceneManager.Instance.PopScene();

    private void OnInfoButtonPressed(object? param)
    {
        if (NavigationUtil.ModelForSceneLocation(_dlc.InfoSceneLocation!, Model.Scene, Model.AnalyticsDetails) is { } model) NavigationUtil.Open(model);
    }
}
