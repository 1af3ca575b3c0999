using System.Numerics;
using Vantorial.Engine;

namespace QV;

// Queries about the layout of the table.
public sealed partial class TableRect
{
    public enum TableRectScrollPosition { Top, Middle, Bottom }

    /// <summary>Rows that exceed the view by this much still count as fully contained.</summary>
    private const float Tolerance = 0.1f;

    public SceneObject? HeaderAt(int section) => SectionAt(section)?.Header.SceneObject.Live();

    public SceneObject? FooterAt(int section) => SectionAt(section)?.Footer.SceneObject.Live();

    /// <summary>Returns null for items outside the view.</summary>
    public SceneObject? ItemAt(int section, int index) => ItemDataAt(new(section, index))?.SceneObject.Live();

    public SceneObject? ItemAt(IndexPath indexPath) => ItemAt(indexPath.Section, indexPath.Index);

    /// <summary>Returns an empty path for objects that aren't items of this table.</summary>
    public IndexPath IndexPathForObject(SceneObject? obj) =>
        obj.IsAlive() && _objectToItem.TryGetValue(obj.Id, out var item) && item.Index >= 0 ? new(item.Section, item.Index) : IndexPath.None;

    /// <param name="point">From the upper left corner of the view, Y down.</param>
    /// <param name="includeClosestIfNotFound">Whether to return the nearest item if there is none at the point. Items
    /// of the same section are preferred.</param>
    public IndexPath IndexPathForPointInTable(Vector2 point, bool includeClosestIfNotFound)
    {
        var position = point - GetContentInset();
        var containing = -1;
        var result = IndexPath.None;
        foreach (var section in _allSectionData)
        {
            if (!section.Rect.Contains(position)) continue;
            containing = section.Section;
            foreach (var item in section.Items)
                if (item.Rect.Contains(position)) result = new(item.Section, item.Index);
        }
        if (result != IndexPath.None || !includeClosestIfNotFound) return result;

        var best = float.PositiveInfinity;
        if (containing >= 0) TryCloser(containing);
        if (result != IndexPath.None) return result;

        var above = containing >= 0 ? containing - 1 : _allSectionData.FindLastIndex(section => section.Rect.Bottom < position.Y);
        var below = containing >= 0 ? containing + 1 : _allSectionData.FindIndex(section => section.Rect.Y > position.Y);
        if (below < 0) below = _allSectionData.Count;
        for (; above >= 0 || below < _allSectionData.Count; above--, below++)
        {
            if (above >= 0) TryCloser(above);
            if (below < _allSectionData.Count) TryCloser(below);
        }
        return result;

        void TryCloser(int section)
        {
            foreach (var item in _allSectionData[section].Items)
            {
                var distance = Vector2.DistanceSquared(item.Rect.Center, position);
                if (distance < best) (best, result) = (distance, new(item.Section, item.Index));
            }
        }
    }

    /// <summary>Returns the visible items in order.</summary>
    /// <param name="includeOffscreen">Whether to include existing items up to one view height above and
    /// below.</param>
    /// <param name="fullyContained">Whether to exclude items that are partly cut off.</param>
    public List<IndexPath> VisibleIndexPaths(bool includeOffscreen, bool fullyContained)
    {
        var (top, height) = (-GetContentInset().Y, Rect.Height);
        var band = includeOffscreen ? new PageArea(0, top - height, Rect.Width, 3 * height) : new PageArea(0, top, Rect.Width, height);
        var found = new List<IndexPath>();
        foreach (var child in Content.Object.Children)
        {
            if (!_objectToItem.TryGetValue(child.Id, out var item) || item.Index < 0) continue;
            if (fullyContained ? Contains(band, item.Rect) : item.Rect.Overlaps(band)) found.Add(new(item.Section, item.Index));
        }
        found.Sort(SortIndexPathAscending);
        return found;
    }

    /// <summary>
    /// Returns the scroll position that shows the item at the top, in the middle or at the bottom, with room for
    /// margins and sticky headers.
    /// </summary>
    public float GetVerticalNormalizedPositionToIndexPath(IndexPath indexPath, TableRectScrollPosition position)
    {
        var (view, hidden) = (Rect.Height, Content.Height - Rect.Height);
        if (ItemDataAt(indexPath) is not { Rect: var item } || hidden <= 0) return VerticalNormalizedPosition;
        var y = position switch
        {
            TableRectScrollPosition.Top => item.Y - TopMargin - (StickyHeaders ? _allSectionData[indexPath.Section].Header.Rect.Height : 0),
            TableRectScrollPosition.Middle => item.Center.Y - (view + TopMargin - BottomMargin) / 2,
            TableRectScrollPosition.Bottom => item.Bottom - view + BottomMargin,
            _ => 0,
        };
        return 1 - Math.Clamp(y, 0, hidden) / hidden;
    }

    /// <summary>Returns the scroll position at which a section begins at the top.</summary>
    public float GetVerticalNormalizedPositionToSection(int section)
    {
        var hidden = Content.Height - Rect.Height;
        return SectionAt(section) is not { } found || hidden <= 0 ? VerticalNormalizedPosition : 1 - Math.Clamp(found.Rect.Y - TopMargin, 0, hidden) / hidden;
    }

    /// <summary>
    /// Extends the table under the unsafe area and keeps the rows out of it. Call it before the first layout.
    /// </summary>
    /// <param name="adjustOffset">Whether to move the table's edge.</param>
    /// <param name="adjustPadding">Whether to increase its margin.</param>
    public void AdjustForSafeArea(Edge edge, bool adjustOffset, bool adjustPadding)
    {
        var insets = SafeAreaUtil.GetInsets();
        if (adjustOffset)
        {
            switch (edge)
            {
                case Edge.Left: Rect.OffsetMin -= new Vector2(insets.Left, 0); break;
                case Edge.Right: Rect.OffsetMax -= new Vector2(insets.Right, 0); break;
                case Edge.Top: Rect.OffsetMax -= new Vector2(0, insets.Top); break;
                case Edge.Bottom: Rect.OffsetMin -= new Vector2(0, insets.Bottom); break;
            }
        }
        if (!adjustPadding) return;
        switch (edge)
        {
            case Edge.Left: LeftMargin += insets.Left; break;
            case Edge.Right: RightMargin += insets.Right; break;
            case Edge.Top: TopMargin += insets.Top; break;
            case Edge.Bottom: BottomMargin += insets.Bottom; break;
        }
    }

    private static bool Contains(in PageArea band, in PageArea item)
    {
        var min = new Vector2(item.X, item.Y);
        var size = new Vector2(item.Width, item.Height);
        var step = size == Vector2.Zero ? size : Vector2.Normalize(size) * Tolerance;
        return band.Contains(min + step) && band.Contains(min + size - step);
    }

    private SectionData? SectionAt(int section) => section >= 0 && section < _allSectionData.Count ? _allSectionData[section] : null;

    private ItemData? ItemDataAt(IndexPath path) =>
        SectionAt(path.Section) is { } section && path.Index >= 0 && path.Index < section.ItemCount ? section.Items[path.Index] : null;
}
