using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the shelf of a store, and keeps it up to date: when the store restocks or closes, when events show or hide
/// items, and when a campaign has a gift to claim. The items are in their order of display, and those of another width begin
/// a new row. The line with the time is below the first ones that fill the whole width.
/// </summary>
public sealed class StoreView : Component, ITableDataSource, IUpdate
{
    private readonly Dictionary<string, ObjectPool> _pools = [];

    private SceneObject _home = null!;
    private TemplateAssetView? _banner;
    private string _bannerAsset = "";

    /// <summary>Neighbours whose templates are equally wide. The store's banner has an empty section of its own before them.</summary>
    private List<List<StoreInventoryItem>> _sections = [];

    /// <summary>The section below the time.</summary>
    private int _timed;

    /// <summary>The current views by item, during a refresh only. They are reused, so that a touch that has begun on them still counts.</summary>
    private Dictionary<ItemKey, SceneObject>? _kept;

    /// <summary>The item that each view shows, or has shown.</summary>
    private readonly Dictionary<SceneObject, ItemKey> _items = [];

    private DateTime _nextRefresh = DateTime.MaxValue;
    private AssetLoader? _loader;

    /// <summary>Has the assets of <see cref="_loadedItems"/>, unless the screen has loaded them.</summary>
    private AssetLoader? _itemLoader;

    private HashSet<ItemKey> _loadedItems = [];

    private Routine? _loading;

    /// <summary>The items in the group, and the number of children that it had before.</summary>
    private List<SceneObject> _grouped = [];

    private int _firstPlace;

    /// <summary>The template of items that have none of their own.</summary>
    [Set] public string ItemTemplate { get; init; } = "store/goods";

    [Set] public TableRect? Table { get; init; }

    /// <summary>A layout group, such as the content of a scroll view. Used if there is no table.</summary>
    [Set] public SceneObject? ItemGroup { get; init; }

    /// <summary>
    /// Whether the templates of items are loaded when the shelf first shows them. Otherwise the screen loads all of them with
    /// <see cref="PrefetchAssets"/>.
    /// </summary>
    [Set] public bool LoadsOnDemand { get; set; }

    /// <summary>Shown when nothing is left.</summary>
    [Set] public SceneObject? EmptySign { get; init; }

    [Set] public Label? EmptyText { get; init; }

    /// <summary>The line with the time of the next change.</summary>
    [Set] public StoreTimer? Timer { get; init; }

    public Store? Store { get; private set; }

    public IReadOnlyList<StoreInventoryItem> Items { get; private set; } = [];

    /// <summary>Requests the templates of all items. Call it before <see cref="Setup"/>.</summary>
    public static void PrefetchAssets(Store store, AssetLoader loader)
    {
        TemplateUtilities.PrefetchAssets(loader, [new(TemplateSymbolType.StoreFront, store.StoreId)]);
        if (store.Asset is { } banner) TemplateUtilities.PrefetchAssets(loader,
            [new(TemplateSymbolType.Prefab, banner.AssetId), .. store.TemplatePrefetch ?? []]);
    }

    /// <param name="loader">Has loaded the assets of <see cref="PrefetchAssets"/>.</param>
    public void Setup(Store store, AssetLoader? loader)
    {
        (Store, _loader) = (store, loader);
        if (!LoadsOnDemand) _loadedItems = [.. (ConfigManager.Data.StoreInventories.GetValueOrDefault(store.StoreId) ?? []).Select(ItemKey.Of)];
        if (Table.IsAlive()) Table.DataSource = this;
        StoreManager.Instance.RefreshProductDetailsIfNeeded();
        RefreshView();
    }

    /// <summary>Shows what is on sale now.</summary>
    public void RefreshView()
    {
        if (Store is not { } old || !ConfigManager.Data.Stores.TryGetValue(old.StoreId, out var store)) return;
        Store = store;
        var items = store.StoreIsAvailable() ? store.GetAvailableItems() : [];
        // Also while the templates of new items are loading.
        _nextRefresh = items.Select(StoreUtil.FindNextChange).Append(StoreUtil.TimeIn(StoreUtil.GetSecondsToNextRefresh(store))).Min();
        _loading?.Stop();
        // A new release may have added items.
        if (!items.Exists(item => item.AssetId is { Length: > 0 } && !_loadedItems.Contains(ItemKey.Of(item)))) Show(store, items);
        else if (Object.ActiveInTree) _loading = StartRoutine(LoadAndShow(store, items));
        // Loading needs an active object, so it starts when the shelf is shown.
        else RefreshSoon();
    }

    private IEnumerator LoadAndShow(Store store, List<StoreInventoryItem> items)
    {
        var (loader, isUsed) = (new AssetLoader($"{Name}-items"), false);
        try
        {
            foreach (var item in items)
                if (item.AssetId is { Length: > 0 } asset)
                    TemplateUtilities.PrefetchAssets(loader, [new(TemplateSymbolType.Prefab, asset), .. item.TemplatePrefetch ?? []]);
            yield return loader.WaitForLoad();
            // The new loader has the assets of all items.
            _itemLoader?.ReleaseAll();
            (_itemLoader, _loadedItems, isUsed) = (loader, [.. items.Select(ItemKey.Of)], true);
            Show(store, items);
        }
        finally
        {
            if (!isUsed) loader.ReleaseAll();
        }
    }

    private void Show(Store store, List<StoreInventoryItem> items)
    {
        Items = items;
        foreach (var element in Object.GetAllBelow<StoreElement>(inactiveToo: true)) element.Setup(store);
        if (Table.IsAlive()) ReloadTable(Table, store);
        else if (ItemGroup.IsAlive()) ReloadGroup(ItemGroup);
        if (EmptySign.IsAlive()) EmptySign.Active = items.Count == 0 && store.StoreIsAvailable();
        if (EmptyText.IsAlive() && $"{store.OutOfStockMessage}" is { Length: > 0 } message) EmptyText.Text = message;
        foreach (var item in items) ProfileManager.NoteSeenOffer(item.OfferId);
    }

    private void ReloadTable(TableRect table, Store store)
    {
        _sections = [];
        foreach (var item in Items)
            if (_sections is [.., var last] && SizeOf(last[0]).X == SizeOf(item).X) last.Add(item);
            else _sections.Add([item]);
        _timed = Math.Max(0, _sections.FindIndex(section => SizeOf(section[0]).X < table.Rect.Width * 2 / 3));
        // An empty shop needs a section too: the time until the restock is shown in it.
        if (_sections.Count == 0) _sections.Add([]);
        ShowBanner(store);
        if (_banner.IsAlive())
        {
            _sections.Insert(0, []);
            _timed++;
        }
        _kept = [];
        // The table shows it when its section comes into view. Until then, it would cover the first tiles.
        if (Timer.IsAlive()) Timer.Object.Active = false;
        table.ReloadInPlace();
        ReturnKept();
    }

    private void ReloadGroup(SceneObject group)
    {
        if (_grouped.Count == 0) _firstPlace = group.Children.Count;
        _kept = [];
        foreach (var view in _grouped) Return(view);
        _grouped = [.. Items.Select(ViewOf)];
        ReturnKept();
        foreach (var (i, view) in _grouped.Index())
        {
            if (view.Parent != group) view.SetParent(group);
            view.SiblingIndex = _firstPlace + i;
        }
    }

    private void ReturnKept()
    {
        foreach (var view in _kept!.Values) PoolableObject.Release(view);
        _kept = null;
    }

    /// <summary>Returns a view to its pool, or keeps it while the shelf is refreshed.</summary>
    private void Return(SceneObject obj)
    {
        if (_kept?.TryAdd(_items[obj], obj) != true) PoolableObject.Release(obj);
    }

    private SceneObject ViewOf(StoreInventoryItem item)
    {
        var (key, loader, templates) = (ItemKey.Of(item), _itemLoader ?? _loader, item.TemplateIds ?? []);
        if (_kept?.Remove(key, out var view) != true) view = PoolOf(item).SpawnObject();
        _items[view!] = key;
        // The configuration can also put a view on the shelf that knows no offer.
        if (view!.Get<TemplateStoreItemView>() is { } itemView) itemView.Setup(new(item, this), loader, templates);
        else view.Need<TemplateAssetView>().Setup(loader, templates);
        return view;
    }

    private void ShowBanner(Store store)
    {
        var asset = store.Asset?.AssetId ?? "";
        if (asset != _bannerAsset)
        {
            _banner.Live()?.Object.Destroy();
            _banner = asset == "" ? null : _loader.NeedAsset<ObjectTemplate>(asset).Make(_home).Need<TemplateAssetView>();
            _bannerAsset = asset;
        }
        _banner.Live()?.Setup(_loader, store.TemplateIds);
    }

    private bool IsBanner(int section) => section == 0 && _banner.IsAlive();

    /// <summary>Whether the item is sold out, and the player can get it restocked.</summary>
    public static bool MayRestock(StoreInventoryItem item) =>
        item.AvailableInventory == 0 && item.CanBeRestockedByStore(ConfigManager.Data.Stores[item.StoreId]);

    public void ShowRestockUI() => OffersManager.Instance.PresentRestockModal(Store!);

    protected override void OnEnabled()
    {
        OffersManager.Instance.ShelfChanged += OnShelfChanged;
        ProfileManager.Instance.Updated += OnProfileUpdated;
        ConfigManager.Instance.Changed += RefreshSoon;
    }

    protected override void OnDisabled()
    {
        OffersManager.Instance.ShelfChanged -= OnShelfChanged;
        ProfileManager.Instance.Updated -= OnProfileUpdated;
        ConfigManager.Instance.Changed -= RefreshSoon;
    }

    /// <summary>Loot boxes open again, the subscription ends, and quests bring a new rank while the player looks at the store.</summary>
    private void OnProfileUpdated(Profile.Player changes)
    {
        if (changes.IsSet(nameof(changes.LootBoxes)) || changes.IsSet(nameof(changes.VipInfo)) || changes.IsSet(nameof(changes.Stats))) RefreshSoon();
    }

    private void RefreshSoon() => _nextRefresh = DateTime.MinValue;

    private void OnShelfChanged(string storeId, IOffer? bought)
    {
        if (Store is not { } store || store.StoreId != storeId) return;
        if (bought is not null) Object.GetAllBelow<StoreOfferView>().Find(view => view.Item?.Offer == bought)?.PlayPurchase();
        RefreshView();
        // Another one has taken its place.
        if (bought is not null && !store.GetAvailableItems().Exists(item => item.OfferId == bought.Id)) BlockableEventSystem.Instance.IgnoreTapping();
    }

    /// <summary>Returns all items to their pools, before the screen closes.</summary>
    public void Recycle()
    {
        Table.Live()?.RecycleChildren(recycleAll: true);
        foreach (var view in _grouped) Return(view);
        _grouped = [];
    }

    /// <summary>
    /// Compares with the server's clock, since the machine may have slept. Waits while a finger is down, since the pressed button could
    /// belong to another item afterwards.
    /// </summary>
    public void Update()
    {
        if (_nextRefresh == DateTime.MaxValue || World.Pointer.Touches.Count > 0 || ServerTimeManager.Instance.GetUTC() <= _nextRefresh) return;
        RefreshView();
    }

    int ITableDataSource.NumberOfSections(TableRect tableRect) => _sections.Count;
    int ITableDataSource.NumberOfItems(TableRect tableRect, int section) => IsBanner(section) ? 1 : _sections[section].Count;
    Vector2 ITableDataSource.SizeForItem(TableRect tableRect, int section, int index) =>
        IsBanner(section) ? _banner!.Rect.Size : SizeOf(_sections[section][index]);

    SceneObject ITableDataSource.Item(TableRect tableRect, int section, int index) =>
        IsBanner(section) ? _banner!.Object : ViewOf(_sections[section][index]);

    void ITableDataSource.RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (_items.ContainsKey(obj)) Return(obj);
        else obj.SetParent(_home);
    }

    Vector2 ITableDataSource.SizeForHeader(TableRect tableRect, int section) =>
        section == _timed && Timer is { IsShown: true } timer ? timer.Rect.Size : Vector2.Zero;
    SceneObject? ITableDataSource.HeaderItem(TableRect tableRect, int section) =>
        section == _timed && Timer is { IsShown: true } timer ? timer.Object : null;

    protected override void OnCreated()
    {
        _home = new("Banner", Object, layout: true) { Active = false };
        if (EmptySign.IsAlive()) EmptySign.Active = false;
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in _pools.Values) pool.Destroy();
        _itemLoader?.ReleaseAll();
    }

    private Vector2 SizeOf(StoreInventoryItem item) => PoolOf(item).ReferencedObject.Rect.Size;

    private ObjectPool PoolOf(StoreInventoryItem item)
    {
        var asset = item.AssetId ?? "";
        if (_pools.TryGetValue(asset, out var pool)) return pool;
        var container = new SceneObject($"{Name} ({asset})", Object.Scene.Root, layout: true) { Active = false };
        var pattern = asset == "" ? container.Make(ItemTemplate) : (_itemLoader ?? _loader).NeedAsset<ObjectTemplate>(asset).Make(container);
        return _pools[asset] = new(pattern, 0, container);
    }

    /// <summary>Identifies an item and its template across configurations.</summary>
    private readonly record struct ItemKey(string Store, string Offer, int Order, string? Asset)
    {
        public static ItemKey Of(StoreInventoryItem item) => new(item.StoreId, item.OfferId, item.DisplayOrder, item.AssetId);
    }
}
