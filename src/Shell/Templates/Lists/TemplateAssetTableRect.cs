using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Fills the <see cref="TableRect"/> beside it with templates of several kinds. Rows with failed conditions are
/// omitted, and checked again when one of their events starts or ends. The scroll position is kept when the screen is
/// left and reopened.
/// </summary>
public sealed partial class TemplateAssetTableRect : TemplateAssetElement, ITemplateAssetElementRecycler, ITemplateAssetElementRefresh, ITableDataSource
{
    /// <summary>The maximum number of rows to measure per frame, since layouts are expensive.</summary>
    private const int MeasuredPerFrame = 20;

    private readonly List<TemplatePrefab> _headerList = [], _itemList = [], _footerList = [];
    private readonly Dictionary<string, Vector2> _templatePrefabSizes = [];
    private List<TemplatePrefab> _visibleItemList = [];
    private TemplatePools? _assetPools;
    private TableRect _tableRect = null!;
    private SceneObject _header = null!, _footer = null!;
    private Vector2 _headerSize, _footerSize;
    private Memory _memory = null!;
    private (TemplatePrefab Row, float Place)? _topRow;
    private Routine? _measureThenRefresh;
    private AssetLoader? _assetLoader;
    private ITemplateSource _view = null!;
    private Component _source = null!;
    private bool _isFilled, _isStale;

    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string HeaderPrefabList { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string ItemsPrefabList { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.TemplatePrefabList)] public string FooterPrefabList { get; set; } = "";

    /// <summary>
    /// Whether each row is measured, since its texts change its size. Rows that hide themselves are omitted.
    /// </summary>
    [Set] public bool SupportDynamicItemSizes { get; set; }

    public DateTime NextRefreshTime { get; private set; } = DateTime.MaxValue;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_assetLoader, _view, _source) = (assetLoader, view, source);
        if (_assetPools is null) Init();
        Fill();
    }

    public void Refresh() => Fill();

    public void Recycle()
    {
        if (_assetPools is null || !this.IsAlive()) return;
        KeepPlace();
        _measureThenRefresh?.Stop();
        _tableRect.RecycleChildren(recycleAll: true);
        _assetPools.PurgeAll();
    }

    protected override void OnEnabled()
    {
        if (_isStale) Fill();
    }

    protected override void OnDisabled() => KeepPlace();

    protected override void OnDestroyed() => _assetPools?.Destroy();

    private void Init()
    {
        _assetPools = new(this);
        _tableRect = Object.Need<TableRect>();
        _tableRect.DataSource = this;
        Get<TableRectMarginsGuide>()?.CopyTo(_tableRect);
        _ = SetupBeside<TemplateAssetTableRectMarginsGuide>();
        (_header, _footer) = (new("Header", _tableRect.Content.Object) { Active = false }, new("Footer", _tableRect.Content.Object) { Active = false });
        Read(ItemsPrefabList, _itemList);
        Read(HeaderPrefabList, _headerList);
        Read(FooterPrefabList, _footerList);

        var model = Object.GetAbove<IModalController>()?.SceneModel ?? Object.GetAbove<ISceneController>()?.SceneModel
            ?? SceneManager.Instance.PeekScene()?.Model;
        _memory = model?.Remember<Memory>(TemplateUtilities.SubviewListCookieKey(_itemList)) ?? new();
    }

    /// <summary>Skips templates that fail to load; the other rows still show.</summary>
    private void Read(string symbol, List<TemplatePrefab> list)
    {
        foreach (var prefab in TemplateUtilities.StringToTemplatePrefabList(_view.Value(symbol)))
        {
            try
            {
                _assetPools!.CreatePool(_assetLoader, prefab.AssetId, _tableRect.Rect);
                list.Add(prefab);
            }
            catch (Exception error) { TemplateUtilities.Complain(_view, this, error); }
        }
    }

    /// <summary>
    /// Sets up an element beside this one early, since its values are needed now. It may be set up again later.
    /// </summary>
    private T? SetupBeside<T>() where T : TemplateAssetElement
    {
        if (!Object.TryGet<T>(out var part)) return null;
        part.Setup(_assetLoader, _view, _source);
        return part;
    }

    // --- Choosing and measuring the rows

    private void Fill()
    {
        _measureThenRefresh?.Stop();
        _isStale = true;
        // Also while it is hidden: after the set-up, the view only continues to refresh elements that have named a time.
        var rows = JudgeGates();
        if (IsRunning) _measureThenRefresh = StartRoutineFast(MeasureThenRefresh(rows));
    }

    private List<TemplatePrefab> JudgeGates()
    {
        NextRefreshTime = DateTime.MaxValue;
        var now = ServerTimeManager.Instance.GetUTC();
        var others = SetupBeside<TemplateAssetTableRectGates>() is { } gates ? gates.Gates : [];
        foreach (var gate in _itemList.Select(prefab => prefab.Gate2).Concat(others))
            if (gate is not null && UnlockUtils.FindForwardEvent(gate, unionPhases: false) is var change && change > now && change < NextRefreshTime)
                NextRefreshTime = change;
        return [.. _itemList.Where(prefab => UnlockUtils.HandleGate(prefab.Gate2, forUnlock: true))];
    }

    private IEnumerator MeasureThenRefresh(List<TemplatePrefab> rows)
    {
        _memory.ForgetOldSizes();
        var (shown, laidOut) = (new HashSet<TemplatePrefab>(), 0);
        foreach (var prefab in _headerList.Concat(_footerList).Concat(rows).Distinct())
        {
            if (!SupportDynamicItemSizes)
            {
                _templatePrefabSizes[prefab.TemplatePrefabId!] = SizeOf(_assetPools!.PatternOf(prefab), prefab.AssetId);
                shown.Add(prefab);
                continue;
            }
            if (laidOut++ == MeasuredPerFrame)
            {
                laidOut = 1;
                yield return null;
            }
            var sample = Make(prefab);
            if (sample.Active)
            {
                _templatePrefabSizes[prefab.TemplatePrefabId!] = SizeOf(sample.Rect, prefab.AssetId);
                shown.Add(prefab);
            }
            TemplatePools.GiveBack(sample);
        }
        Show([.. (SupportDynamicItemSizes ? rows.Distinct() : rows).Where(shown.Contains)], shown);
    }

    /// <summary>Templates whose size doesn't depend on texts are measured only once.</summary>
    private Vector2 SizeOf(LayoutRect view, string assetId)
    {
        if (_memory.AssetSizes.TryGetValue(assetId, out var size)) return size;
        size = LayoutUtils.GetPreferredSize(view, out var isDynamic, view.Width, view.Height);
        if (!isDynamic || !SupportDynamicItemSizes) _memory.AssetSizes[assetId] = size;
        return size;
    }
}
