using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the <see cref="CarouselView"/> beside it with one page per template.</summary>
public sealed class TemplateCarousel : TemplateAssetElement, ITemplateAssetElementRecycler, ICarouselDataSource, IRectChanged
{
    private readonly List<TemplatePrefab> _dataSource = [];
    private TemplatePools? _pools;
    private CarouselView _carouselView = null!;
    private AssetLoader? _activeAssetLoader;
    private Component _activeSource = null!;
    private Vector2 _cellSize;

    /// <summary>The seconds until the page turns automatically. Never if the value isn't above 0.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string AutoScrollSeconds { get; set; } = "";

    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string TemplatePrefabList { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_activeAssetLoader, _activeSource) = (assetLoader, source);
        _pools ??= new(this);
        _carouselView = Object.Need<CarouselView>();
        _carouselView.Source = this;
        _carouselView.AUTO_SCROLL_THRESHOLD = Util.ParseFloat(view.Value(AutoScrollSeconds));
        _carouselView.CanAutoScroll = _carouselView.AUTO_SCROLL_THRESHOLD > 0;

        _dataSource.Clear();
        foreach (var prefab in TemplateUtilities.StringToTemplatePrefabList(view.Value(TemplatePrefabList)))
        {
            if (Gate2Helpers.ShouldHide(prefab.Gate2)) continue;
            try
            {
                _pools.CreatePool(assetLoader, prefab.AssetId);
                _dataSource.Add(prefab);
            }
            catch (Exception error) { TemplateUtilities.Complain(view, this, error); }
        }
        MeasureCellSize();
        _carouselView.ReloadSubviews();
    }

    public void Recycle()
    {
        if (_dataSource.Count == 0 || !this.IsAlive()) return;
        _dataSource.Clear();
        _carouselView.ReloadSubviews();
        _pools!.PurgeAll();
    }

    public void RectChanged()
    {
        if (_pools is null) return;
        MeasureCellSize();
        _carouselView.ResizeItemsOnNextUpdate = true;
    }

    int ICarouselDataSource.NumberOfItems(CarouselView view) => _dataSource.Count;
    Vector2 ICarouselDataSource.SizeForItem(CarouselView view, int index) => _cellSize;
    SceneObject ICarouselDataSource.Item(CarouselView view, int index) =>
        _pools!.Make(_dataSource[index], _activeAssetLoader, _activeSource, AnalyticsFromInfo, isTopView: false);
    void ICarouselDataSource.RecycleItem(CarouselView view, int index, SceneObject obj) => TemplatePools.GiveBack(obj);

    protected override void OnDestroyed() => _pools?.Destroy();

    /// <summary>All pages keep the size that was measured first.</summary>
    private void MeasureCellSize()
    {
        if (_cellSize.X <= 0 || _cellSize.Y <= 0) _cellSize = LayoutUtils.GetPreferredSizeLayoutRectFallback(Rect);
    }
}
