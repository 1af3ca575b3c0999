using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

// The part that measures and shows the rows.
public sealed partial class TemplateAssetTableRect
{
    int ITableDataSource.NumberOfSections(TableRect tableRect) => 1;
    int ITableDataSource.NumberOfItems(TableRect tableRect, int section) => _visibleItemList.Count;
    Vector2 ITableDataSource.SizeForItem(TableRect tableRect, int section, int index) => _templatePrefabSizes[_visibleItemList[index].TemplatePrefabId!];
    SceneObject ITableDataSource.Item(TableRect tableRect, int section, int index) => Make(_visibleItemList[index]);
    void ITableDataSource.RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => TemplatePools.GiveBack(obj);

    Vector2 ITableDataSource.SizeForHeader(TableRect tableRect, int section) => _headerSize;
    SceneObject ITableDataSource.HeaderItem(TableRect tableRect, int section) => _header;
    void ITableDataSource.RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.Active = false;
    Vector2 ITableDataSource.SizeForFooter(TableRect tableRect, int section) => _footerSize;
    SceneObject ITableDataSource.FooterItem(TableRect tableRect, int section) => _footer;
    void ITableDataSource.RecycleFooter(TableRect tableRect, int section, SceneObject obj) => obj.Active = false;

    private SceneObject Make(TemplatePrefab prefab) => _assetPools!.Make(prefab, _assetLoader, _source, AnalyticsFromInfo, isTopView: true);

    private void Show(List<TemplatePrefab> rows, HashSet<TemplatePrefab> shown)
    {
        KeepPlace();
        _tableRect.StopMovement();
        _tableRect.RecycleChildren(recycleAll: true);
        _headerSize = SetupHeaderFooterObject(_header, _headerList.Where(shown.Contains));
        _footerSize = SetupHeaderFooterObject(_footer, _footerList.Where(shown.Contains));
        _visibleItemList = rows;
        _tableRect.ReloadData();
        if (!_isFilled) AutoScroll();
        _tableRect.ReloadUI(reloadEverything: false);
        HoldTopRow();
        (_isFilled, _isStale) = (true, false);
    }

    /// <summary>Arranges the templates side by side and wraps them into lines.</summary>
    /// <returns>The total size.</returns>
    private Vector2 SetupHeaderFooterObject(SceneObject holder, IEnumerable<TemplatePrefab> entries)
    {
        foreach (var child in holder.Children.ToArray()) TemplatePools.GiveBack(child);
        var (left, top, lineHeight) = (0f, 0f, 0f);
        var width = _tableRect.Rect.Width;
        foreach (var prefab in entries)
        {
            var size = _templatePrefabSizes[prefab.TemplatePrefabId!];
            if (left > 0 && left + size.X > width) (left, top, lineHeight) = (0, top + lineHeight + _tableRect.LineSpacing, 0);
            Make(prefab).Rect.SetParentAndInsetAndSize(holder, left, top, size.X, size.Y);
            left += size.X + _tableRect.ItemSpacing;
            lineHeight = MathF.Max(lineHeight, size.Y);
        }
        return left == 0 ? Vector2.Zero : new(width, top + lineHeight);
    }

    private void AutoScroll()
    {
        _tableRect.VerticalNormalizedPosition = _memory.VerticalPosition;
        if (SetupBeside<AbstractTemplateAssetTableRectScroller>() is not { } scroller) return;
        var index = scroller.IndexToFocus([.. _visibleItemList.Select(prefab => prefab.TemplatePrefabId!)]);
        if (index >= 0) _tableRect.VerticalNormalizedPosition = _tableRect.GetVerticalNormalizedPositionToIndexPath(new(0, index), scroller.ScrollPosition);
    }

    private void KeepPlace()
    {
        if (!_isFilled) return;
        _memory.VerticalPosition = _tableRect.VerticalNormalizedPosition;
        if (_tableRect.VisibleIndexPaths(includeOffscreen: false, fullyContained: false) is [var top, ..])
            _topRow = (_visibleItemList[top.Index], PlaceOf(_tableRect.ItemAt(top)!));
    }

    /// <summary>
    /// Keeps the visible rows in place when rows above them change. At the very top, new rows become visible.
    /// </summary>
    private void HoldTopRow()
    {
        if (_topRow is not var (row, place) || _memory.VerticalPosition >= 1 || _tableRect.ItemAt(0, _visibleItemList.IndexOf(row)) is not { } now) return;
        _tableRect.Content.AnchoredPosition += new Vector2(0, PlaceOf(now) - place);
        _tableRect.ReloadUI(reloadEverything: false);
    }

    /// <summary>Returns the distance from the top of the list.</summary>
    private static float PlaceOf(SceneObject row) => row.Rect.GetInsetFromParentEdge(Edge.Top);

    /// <summary>The state that the screen's model keeps until the next visit.</summary>
    private sealed class Memory
    {
        private int _lastUsedConfig = -1;

        /// <summary>1 is the top.</summary>
        public float VerticalPosition { get; set; } = 1;

        /// <summary>The sizes of templates that don't depend on their texts.</summary>
        public Dictionary<string, Vector2> AssetSizes { get; } = [];

        public void ForgetOldSizes()
        {
            if (_lastUsedConfig != ConfigManager.Rev) AssetSizes.Clear();
            _lastUsedConfig = ConfigManager.Rev;
        }
    }
}
