using System.Numerics;
using Vantorial.Engine;

namespace QV;

// Manages the objects of the rows: rows in view get one, rows well outside of it return theirs.
public sealed partial class TableRect
{
    private readonly List<SceneObject> _leaving = [];
    private readonly List<SceneObject> _headers = [];
    private Vector2 _lastContentFillInset;
    private float _lastFillHeight = float.PositiveInfinity;
    private int _currentStickySection = -1;

    public override void Update()
    {
        base.Update();
        if (AdjustStickyHeader()) TableRectLayoutDidChange();
    }

    public override void LateUpdate()
    {
        base.LateUpdate();
        var inset = GetContentInset();
        // A taller window shows more rows.
        var isFull = Vertical && MathF.Abs(_lastContentFillInset.Y - inset.Y) < FillThreshold && Rect.Height <= _lastFillHeight;
        var rests = SkipUpdateTableRect || DataSource is null || isFull;
        if (rests)
        {
            if (AdjustStickyHeader()) TableRectLayoutDidChange();
            return;
        }
        RecycleChildren(recycleAll: false);
        FillChildren();
        AdjustStickyHeader();
        TableRectLayoutDidChange();
    }

    /// <summary>Returns the rows outside the view, or all of them. Screens call it before they close.</summary>
    public void RecycleChildren(bool recycleAll)
    {
        var inset = GetContentInset();
        var (top, height) = (2 * RecycleDelta - inset.Y, Rect.Height - 4 * RecycleDelta);
        var children = Content.Object.Children;
        for (var i = 0; i < children.Count; i++)
        {
            if (!children[i].Active || !_objectToItem.TryGetValue(children[i].Id, out var item)) continue;
            if (recycleAll || (Vertical && (item.Rect.Bottom < top || item.Rect.Y > top + height))) _leaving.Add(children[i]);
        }
        var source = DataSource;
        foreach (var obj in _leaving)
        {
            _objectToItem.Remove(obj.Id, out var item);
            if (source is null) obj.Destroy();
            else if (item!.IsHeader) source.RecycleHeader(this, item.Section, obj);
            else if (item.IsFooter) source.RecycleFooter(this, item.Section, obj);
            else source.RecycleItem(this, item.Section, item.Index, obj);
            item!.SceneObject = null;
        }
        _leaving.Clear();
    }

    private void FillChildren()
    {
        if (DataSource is not { } source) return;
        var inset = _lastContentFillInset = GetContentInset();
        _lastFillHeight = Rect.Height;
        var view = new PageArea(-inset.X, -inset.Y, Rect.Width + 2 * FillThreshold, Rect.Height + 2 * FillThreshold);
        ItemData? first = null, last = null;
        foreach (var section in _allSectionData)
        {
            if (section.Rect.Y >= view.Bottom) break;
            if (!section.Rect.Overlaps(view)) continue;
            if (StickyHeaders || section.Header.Rect.Overlaps(view)) Show(section.Header);
            foreach (var item in section.Items)
            {
                if (item.Rect.Y >= view.Bottom) break;
                if (item.Rect.Overlaps(view)) Show(item);
            }
            if (section.Footer.Rect.Overlaps(view)) Show(section.Footer);
        }
        // Adds one more row at both ends, so that it is ready when the view scrolls.
        if (first is not null && first.Rect.Y >= view.Y) FillRowBefore(source, first);
        if (last is not null && last.Rect.Bottom <= view.Bottom) FillRowAfter(source, last);

        void Show(ItemData item)
        {
            if (!EnsureObject(source, item)) return;
            first ??= item;
            last = item;
        }
    }

    private void FillRowBefore(ITableDataSource source, ItemData next)
    {
        while (true)
        {
            var section = _allSectionData[next.Section];
            if (next.IsHeader)
            {
                if (next.Section == 0) return;
                next = _allSectionData[next.Section - 1].Footer;
                if (EnsureObject(source, next)) return;
                continue;
            }
            var start = next.IsFooter ? section.ItemCount - 1 : next.Index - 1;
            var row = next.IsFooter ? start < 0 ? -1 : section.Items[start].Row : next.Row - 1;
            var found = false;
            for (var i = start; i >= 0 && section.Items[i].Row == row; i--) found |= EnsureObject(source, section.Items[i]);
            if (!found && !next.IsFooter && next.Row == 0) EnsureObject(source, section.Header);
            return;
        }
    }

    private void FillRowAfter(ITableDataSource source, ItemData previous)
    {
        while (true)
        {
            var section = _allSectionData[previous.Section];
            if (previous.IsFooter)
            {
                if (previous.Section + 1 >= _allSectionData.Count) return;
                previous = _allSectionData[previous.Section + 1].Header;
                if (EnsureObject(source, previous)) return;
                continue;
            }
            // A header has index -1 and row -1, so the first row follows it.
            var found = false;
            for (var i = previous.Index + 1; i < section.ItemCount && section.Items[i].Row == previous.Row + 1; i++)
                found |= EnsureObject(source, section.Items[i]);
            if (!found && !previous.IsHeader && section.Items[^1].Row == previous.Row) EnsureObject(source, section.Footer);
            return;
        }
    }

    /// <summary>Requests the item's object, if it has none yet, and positions it.</summary>
    private bool EnsureObject(ITableDataSource source, ItemData item)
    {
        if (item.SceneObject.Live() is not { } obj)
        {
            var created = item.IsHeader ? source.HeaderItem(this, item.Section)
                : item.IsFooter ? source.FooterItem(this, item.Section)
                : source.Item(this, item.Section, item.Index);
            if (!created.IsAlive()) return false;
            obj = item.SceneObject = created;
            if (item.Index < 0) obj.Active = true;
            // Otherwise taps on the header would reach the row behind it.
            if (item.IsHeader && StickyHeaders) obj.GetOrAdd<InteractiveItem>();
            _objectToItem[obj.Id] = item;
        }
        var (x, y, width, height) = item.Rect;
        if (item.IsHeader && StickyHeaders)
        {
            y = StickyPlaceOf(item);
            obj.Get<StickyHeader>()?.Stick(item.Section <= _currentStickySection && item.Rect.Y <= -GetContentInset().Y);
        }
        if (obj.Parent != Content.Object) obj.Rect.SetParentAndInsetAndSize(Content.Object, x, y, width, height);
        else obj.Rect.SetInsetAndSize(x, y, width, height);
        if (UpperRowsInFront && !item.IsHeader) PaintBehindUpperRows(obj, item);
        return true;
    }

    private void PaintBehindUpperRows(SceneObject obj, ItemData item)
    {
        var children = Content.Object.Children;
        var place = children.Count - 1;
        for (var i = children.Count - 1; i >= 0; i--)
            if (children[i] != obj && _objectToItem.TryGetValue(children[i].Id, out var other) && other.Rect.Y < item.Rect.Y) place = i;
        var now = obj.SiblingIndex;
        if (now != place) obj.SiblingIndex = now < place ? place - 1 : place;
    }

    /// <summary>Returns the top of the view, limited by the end of the section.</summary>
    private float StickyPlaceOf(ItemData header)
    {
        var lowest = _allSectionData[header.Section].Rect.Bottom - header.Rect.Height;
        if (header.Section < _currentStickySection) return lowest;
        var top = -GetContentInset().Y;
        return header.Section == _currentStickySection && header.Rect.Y <= top ? MathF.Min(top, lowest) : header.Rect.Y;
    }

    /// <returns>Whether there is a sticky header.</returns>
    private bool AdjustStickyHeader()
    {
        if (!StickyHeaders || DataSource is not { } source) return false;
        var inset = GetContentInset();
        var view = new PageArea(-inset.X, -inset.Y, Rect.Width, Rect.Height);
        // While the margin above the list is visible, no header is sticky.
        var found = TopMargin > 0 && view.Y < TopMargin;
        _currentStickySection = -1;
        foreach (var section in _allSectionData)
        {
            if (!found && view.Overlaps(section.Rect)) (_currentStickySection, found) = (section.Section, true);
            if (section.Header.SceneObject.Live() is not { } header) continue;
            EnsureObject(source, section.Header);
            _headers.Add(header);
        }
        var any = _headers.Count > 0;
        DrawOnTop(_headers);
        _headers.Clear();
        return any;
    }

    /// <summary>Draws headers above the rows. No-op if the order is right already.</summary>
    private void DrawOnTop(List<SceneObject> headers)
    {
        var children = Content.Object.Children;
        var inPlace = true;
        for (var i = 0; i < headers.Count && inPlace; i++) inPlace = children[children.Count - headers.Count + i] == headers[i];
        if (inPlace) return;
        foreach (var header in headers) header.SiblingIndex = children.Count - 1;
    }

    private void TableRectLayoutDidChange() => TableDelegate?.LayoutDidChange(this);

    /// <summary>Returns the offset of the content's left and upper edges from those of the view.</summary>
    private Vector2 GetContentInset() => new(Content.GetInsetFromParentEdge(Edge.Left), Content.GetInsetFromParentEdge(Edge.Top));
}
