using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Animates changes between a table and its data source: removed rows slide out to the right before the table closes
/// the gap, and new ones slide in from the left.
/// </summary>
public sealed class AnimationDataSource : ITableDataSource, ITableDataSourceAdditions
{
    private const float SlideSeconds = 0.6f;

    /// <summary>The maximum delay in seconds between the rows' animations.</summary>
    private const float MaxDelay = 0.1f;

    private readonly Queue<Dictionary<int, IReadOnlyList<object>>> _itemsChangeQueue = new();
    private readonly HashSet<ItemInfo> _animatingItemInfos = [];
    private List<ItemInfo>[] _items = [];
    private ObjectPool? _itemHolderPool;
    private bool _animateSetup = true;
    private Routine? _reloadTask;

    public IAnimationDataSource DataSource { get; private set; } = null!;
    public IAnimationDataSourceAdditions? DataSourceAdditions { get; private set; }
    public TableRect TableRect { get; private set; } = null!;

    /// <summary>Called after every new layout of the table.</summary>
    public Action? TableDidReloadCallback { get; set; }

    /// <param name="animateFirstSetup">Whether the first rows slide in too.</param>
    public void Setup(IAnimationDataSource source, TableRect table, int sectionCount, bool animateFirstSetup = true,
        IAnimationDataSourceAdditions? sourceAdditions = null)
    {
        (DataSource, DataSourceAdditions, TableRect) = (source, sourceAdditions, table);
        table.DataSource = this;
        table.DataSourceAdditions = sourceAdditions is null ? null : this;
        _items = [.. Enumerable.Range(0, sectionCount).Select(_ => new List<ItemInfo>())];
        _animateSetup = animateFirstSetup;
        table.Object.GetOrAdd<ResumeWhenShown>();
        if (_itemHolderPool is not null) return;
        var holder = new SceneObject("ItemHolder", table.Object);
        holder.Rect.AnchoredPosition = LayoutUtils.OffscreenPositionFromRT(table.Rect);
        _itemHolderPool = new ObjectPool(holder, 3, table.Object, addPoolableComponent: true);
        _itemHolderPool.OptimizeForUi(3, table.Rect);
    }

    public void ReloadAllSections() => ReloadSections(Enumerable.Range(0, _items.Length));

    /// <summary>
    /// Checks these sections for changed rows. Changes are animated one after another. Those of a hidden list follow
    /// when it is visible again.
    /// </summary>
    public void ReloadSections(IEnumerable<int> sections)
    {
        var changes = sections.ToDictionary(section => section, section => (IReadOnlyList<object>)[.. DataSource.ModelsForSection(this, section)]);
        if (_itemsChangeQueue.Count == 0 && !changes.Any(change => HasChanged(change.Key, change.Value))) return;
        _itemsChangeQueue.Enqueue(changes);
        ShowChanges();
    }

    // --- The table's data source

    int ITableDataSource.NumberOfSections(TableRect table) => _items.Length;
    int ITableDataSource.NumberOfItems(TableRect table, int section) => _items[section].Count;
    Vector2 ITableDataSource.SizeForItem(TableRect table, int section, int index) => _items[section][index].Size;
    Vector2 ITableDataSource.SizeForHeader(TableRect table, int section) => DataSource.SizeForHeader(this, section);
    void ITableDataSource.RecycleHeader(TableRect table, int section, SceneObject obj) => DataSource.RecycleHeader(this, section, obj);
    SceneObject? ITableDataSource.HeaderItem(TableRect table, int section) => DataSource.HeaderItem(this, section);
    Vector2 ITableDataSource.SizeForFooter(TableRect table, int section) => DataSource.SizeForFooter(this, section);
    void ITableDataSource.RecycleFooter(TableRect table, int section, SceneObject obj) => DataSource.RecycleFooter(this, section, obj);
    SceneObject? ITableDataSource.FooterItem(TableRect table, int section) => DataSource.FooterItem(this, section);
    float ITableDataSourceAdditions.SpacingForSection(TableRect table, int section) => DataSourceAdditions!.SpacingForSection(this, table, section);

    /// <summary>The row is placed in a holder, within which it can slide.</summary>
    SceneObject ITableDataSource.Item(TableRect table, int section, int index)
    {
        var info = _items[section][index];
        var holder = _itemHolderPool!.SpawnObject();
        holder.Rect.SetDimensionsWithCurrentAnchors(info.Size.X, info.Size.Y);
        if (DataSource.Item(this, section, info.Model) is not { } content) return holder;
        content.Rect.SetParentAndCenter(holder);
        content.Rect.SetDimensionsWithCurrentAnchors(info.Size.X, info.Size.Y);
        if (info.IsNew)
        {
            content.Rect.AnchoredPosition = new(-info.Size.X, 0);
            Slide(info, content, 0, Ease.BackOut);
        }
        info.IsNew = false;
        return holder;
    }

    /// <summary>Completes the animation of a row that is scrolled out of view.</summary>
    void ITableDataSource.RecycleItem(TableRect table, int section, int index, SceneObject holder)
    {
        var info = _items[section][index];
        _animatingItemInfos.Remove(info);
        if (holder.Children.FirstOrDefault(static child => child.IsAlive()) is { } content)
        {
            content.Rect.CancelTweens();
            content.SetParent(null);
            DataSource.RecycleItem(this, section, info.Model, content);
        }
        _itemHolderPool!.PoolObject(holder);
    }

    // --- Changes

    private void ShowChanges()
    {
        if (_itemsChangeQueue.Count > 0 && _reloadTask is not { Ended: false } && TableRect.Object.ActiveInTree) _reloadTask = TableRect.StartRoutine(Reload());
    }

    private IEnumerator Reload()
    {
        while (_itemsChangeQueue.TryPeek(out var changes))
        {
            if (_animateSetup) SlideOut(changes);
            while (_animatingItemInfos.Count > 0) yield return null;
            // Dequeued only now, since the list may have been hidden during the animation.
            if (_itemsChangeQueue.TryDequeue(out changes)) Apply(changes);
            while (_animatingItemInfos.Count > 0) yield return null;
            _animateSetup = true;
            yield return null;
        }
    }

    private void SlideOut(Dictionary<int, IReadOnlyList<object>> changes)
    {
        foreach (var path in TableRect.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
        {
            var info = _items[path.Section][path.Index];
            if (!changes.TryGetValue(path.Section, out var models) || Find(path.Section, models, info.Model) >= 0) continue;
            if (TableRect.ItemAt(path).Live()?.Children.FirstOrDefault() is { } content) Slide(info, content, info.Size.X, Ease.BackIn);
        }
    }

    /// <summary>Unchanged rows keep their model and size.</summary>
    private void Apply(Dictionary<int, IReadOnlyList<object>> changes)
    {
        // Rows are returned with their old indexes.
        TableRect.RecycleChildren(recycleAll: true);
        foreach (var (section, models) in changes)
        {
            var previous = _items[section];
            var comparer = DataSource.ComparerForSection(this, section);
            _items[section] = [.. models.Select(model => previous.Find(info => comparer.Compare(info.Model, model) == 0)
                ?? new ItemInfo(model, DataSource.SizeForItem(this, section, model)) { IsNew = _animateSetup })];
        }
        TableRect.ReloadDataAndUI();
        // Rows outside the view don't animate when they are scrolled to.
        foreach (var info in _items.SelectMany(static section => section)) info.IsNew = false;
        TableDidReloadCallback?.Invoke();
    }

    private void Slide(ItemInfo info, SceneObject content, float to, Ease ease)
    {
        _animatingItemInfos.Add(info);
        content.Rect.MoveTo(new Vector2(to, 0), SlideSeconds, ease, content.World.Random.NextSingle() * MaxDelay, () => _animatingItemInfos.Remove(info));
    }

    private bool HasChanged(int section, IReadOnlyList<object> models)
    {
        var comparer = DataSource.ComparerForSection(this, section);
        return models.Count != _items[section].Count || models.Where((model, i) => comparer.Compare(_items[section][i].Model, model) != 0).Any();
    }

    private int Find(int section, IReadOnlyList<object> models, object model)
    {
        var comparer = DataSource.ComparerForSection(this, section);
        for (var i = 0; i < models.Count; i++)
            if (comparer.Compare(models[i], model) == 0) return i;
        return -1;
    }

    /// <summary>Applies pending changes when the list is shown again, since hiding it ends its routines.</summary>
    private sealed class ResumeWhenShown : Component
    {
        protected override void OnEnabled() => StartRoutine(GoOn());

        private IEnumerator GoOn()
        {
            // Waits, since the rows themselves are still being activated.
            yield return Wait.EndOfFrame;
            if (Get<TableRect>()?.DataSource is AnimationDataSource source) source.ShowChanges();
        }
    }

    private sealed class ItemInfo(object model, Vector2 size)
    {
        public object Model => model;
        public Vector2 Size => size;

        /// <summary>Whether it has not been visible yet and will slide in.</summary>
        public bool IsNew { get; set; }
    }
}
