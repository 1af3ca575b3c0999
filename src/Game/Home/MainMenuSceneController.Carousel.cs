using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The banners. Each has a holder with its own assets and view instances, which is kept as long as the banner is
/// eligible, so that only new banners are loaded.
/// </summary>
public sealed partial class MainMenuSceneController : ICarouselDataSource
{
    private const double RefreshSeconds = 5, LookSeconds = 0.5;

    private CarouselView _bannerCarousel = null!;
    private Vector2 _bannerSize;
    private List<string> _bannerIds = [];
    private Dictionary<string, BannerUtil> _bannerUtils = [];
    private Dictionary<string, BannerUtil>? _nextBannerUtils;

    /// <summary>Banners without a view: a newer release can name templates that this version of the game lacks.</summary>
    private readonly HashSet<string> _missingBanners = [];

    private Routine? _carouselRefreshTask, _refreshCarouselCR;

    /// <summary>The container of the carousel, as large as a banner.</summary>
    [Set] public required LayoutRect MainMenuEventBannerAnchor { get; init; }

    private List<string> NextBannerIds() => [.. MainMenuBanner.EligibleBanners().Select(banner => banner.MainMenuBannerId).Except(_missingBanners)];

    int ICarouselDataSource.NumberOfItems(CarouselView view) => _bannerIds.Count;

    Vector2 ICarouselDataSource.SizeForItem(CarouselView view, int index) => _bannerSize;

    SceneObject ICarouselDataSource.Item(CarouselView view, int index)
    {
        var holder = _bannerUtils[_bannerIds[index]];
        var instance = holder.Pool!.SpawnObject();
        var banner = instance.Need<TemplateAssetView>();
        if (banner is MainMenuBannerView typed) typed.Setup(holder.Banner, holder.AssetLoader, holder.Banner.TemplateIds);
        else banner.Setup(holder.AssetLoader, holder.Banner.TemplateIds, this);
        return instance;
    }

    void ICarouselDataSource.RecycleItem(CarouselView view, int index, SceneObject obj) => _bannerUtils[_bannerIds[index]].Pool!.PoolObject(obj);

    private void SetupCarouselParameters()
    {
        _bannerSize = LayoutUtils.GetPreferredSizeLayoutRectFallback(MainMenuEventBannerAnchor);
        _bannerCarousel = MainMenuEventBannerAnchor.Object.NeedBelow<CarouselView>(inactiveToo: true);
        _bannerCarousel.Source = this;
        _bannerCarousel.AUTO_SCROLL_THRESHOLD = (float)ConfigManager.Data.Settings.MainMenuCarouselAutoScrollSeconds;
    }

    /// <summary>The first banner is visible when the screen appears; the others follow.</summary>
    private void PreloadFirstBanner()
    {
        if (MainMenuBanner.EligibleBanners().FirstOrDefault() is not { } banner) return;
        _bannerUtils[banner.MainMenuBannerId] = new(banner, new("BannerUtil-FirstBanner"));
        _bannerIds.Add(banner.MainMenuBannerId);
    }

    private IEnumerator SetupFirstBanner()
    {
        foreach (var holder in _bannerUtils.Values) yield return holder.Setup(Object);
        RemoveMissing(_bannerIds, _bannerUtils);
        ShowBanners(0);
    }

    private void RemoveMissing(List<string> ids, Dictionary<string, BannerUtil> utils)
    {
        foreach (var id in ids.FindAll(id => utils[id].Pool is null))
        {
            _missingBanners.Add(id);
            ids.Remove(id);
            utils[id].Release();
            utils.Remove(id);
        }
    }

    /// <summary>Updates the eligible banners. The visible one stays in view.</summary>
    private IEnumerator RefreshCarousel()
    {
        var next = NextBannerIds();
        _nextBannerUtils ??= [];
        foreach (var id in next)
        {
            // A new release has new records.
            var (banner, holder) = (ConfigManager.Data.MainMenuBanners[id], _bannerUtils.GetValueOrDefault(id));
            _nextBannerUtils[id] = holder?.Banner == banner ? holder : new(banner, new($"BannerUtil {id}"));
        }
        foreach (var loading in next.Select(id => StartRoutine(_nextBannerUtils[id].Setup(Object))).ToList()) yield return loading;
        RemoveMissing(next, _nextBannerUtils);

        _bannerCarousel.CanAutoScroll = false;
        var shown = MainMenuEventBannerAnchor.Object.ActiveInTree && _bannerIds.Count > 0 ? _bannerIds[_bannerCarousel.ActualIndexFromPage] : null;
        if (!_bannerIds.Select(id => _bannerUtils[id]).SequenceEqual(next.Select(id => _nextBannerUtils[id])))
        {
            _bannerCarousel.RecycleAllSubviews();
            foreach (var util in _bannerUtils.Values.Except(_nextBannerUtils.Values)) util.Release();
            (_bannerIds, _bannerUtils) = (next, _nextBannerUtils);
            ReloadCarouselAtIndex(shown is null ? 0 : next.IndexOf(shown));
        }
        _carouselRefreshTask ??= StartRoutine(NextCarouselRefreshCR(NextRefresh()));
        _nextBannerUtils = null;
        _bannerCarousel.CanAutoScroll = true;
        _refreshCarouselCR = null;
    }

    private void ReloadCarouselAtIndex(int index)
    {
        StopCarouselRefreshTask();
        ShowBanners(index);
    }

    private void ShowBanners(int index)
    {
        MainMenuEventBannerAnchor.Object.Active = _bannerIds.Count > 0;
        if (_bannerIds.Count == 0) return;
        _bannerCarousel.ReloadSubviews();
        _bannerCarousel.GoToActualIndex(Math.Clamp(index, 0, _bannerIds.Count - 1));
    }

    /// <summary>Returns a moment shortly from now, or the end of the next event of any banner.</summary>
    private static DateTime NextRefresh()
    {
        var next = ServerTimeManager.Instance.GetUTC().AddSeconds(RefreshSeconds);
        foreach (var banner in ConfigManager.Data.MainMenuBanners.Values)
            if (banner.Gate2 is { } gate && UnlockUtils.GetEventInfo(gate, unionPhases: false) is { Phase: not EventPhase.NonEvent } info
                && info.EndTime < next)
                next = info.EndTime;
        return next;
    }

    /// <summary>From that time on, checks repeatedly until something has changed.</summary>
    private IEnumerator NextCarouselRefreshCR(DateTime time)
    {
        while (true)
        {
            yield return Wait.Seconds(LookSeconds);
            if (ServerTimeManager.Instance.GetUTC() <= time) continue;
            _refreshCarouselCR = StartRoutine(RefreshCarousel());
            yield return _refreshCarouselCR;
            _refreshCarouselCR = null;
        }
    }

    private void StopCarouselRefreshTask()
    {
        _carouselRefreshTask?.Stop();
        _refreshCarouselCR?.Stop();
        _carouselRefreshTask = _refreshCarouselCR = null;
    }

    private void ReleaseBanners()
    {
        foreach (var holder in _bannerUtils.Values.Concat(_nextBannerUtils?.Values ?? Enumerable.Empty<BannerUtil>())) holder.Release();
    }

    /// <summary>The resources of one banner: its assets, and the instances of its template.</summary>
    private sealed class BannerUtil(MainMenuBanner banner, AssetLoader assetLoader)
    {
        private SceneObject? _templateObject;
        private bool _isLoading, _isLoaded;

        public MainMenuBanner Banner => banner;
        public AssetLoader AssetLoader => assetLoader;

        /// <summary>Null while loading, and if there is no such template.</summary>
        public ObjectPool? Pool { get; private set; }

        public IEnumerator Setup(SceneObject objectPoolRoot)
        {
            if (!_isLoading)
            {
                _isLoading = true;
                assetLoader.AddSync<ObjectTemplate>(banner.Asset);
                TemplateUtilities.PrefetchAssets(assetLoader, banner.TemplatePrefetch);
                yield return assetLoader.WaitForLoad();
                if (assetLoader.GetSync<ObjectTemplate>(banner.Asset) is { } template)
                {
                    _templateObject = template.Make(objectPoolRoot);
                    _templateObject.Active = false;
                    Pool = new(_templateObject, 1, objectPoolRoot);
                }
                _isLoaded = true;
            }
            while (!_isLoaded) yield return null;
        }

        public void Release()
        {
            Pool?.Destroy();
            _templateObject.Live()?.Destroy();
            assetLoader.ReleaseAll();
        }
    }
}
