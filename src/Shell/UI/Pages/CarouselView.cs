using Vantorial.Engine;

namespace QV;

/// <summary>A pager that wraps around, and turns its pages automatically while it isn't touched.</summary>
public sealed class CarouselView : HorizontalPaginatedScrollRect
{
    private readonly Dictionary<SceneObject, int> _objToIndex = [];
    private Weak<ICarouselDataSource> _source;
    private double _lastTouched;

    /// <summary>Seconds until the next page.</summary>
    [Set(Name = "autoScrollThreshold")] public float AUTO_SCROLL_THRESHOLD { get; set; } = 5;

    [Set] public bool CanAutoScroll { get; set; } = true;

    /// <summary>For a view that is wider than a page, so that both neighbours are partly visible.</summary>
    [Set] public bool ShowsNeighbours { get; set; }

    /// <summary>Set it when the size of the pages has changed.</summary>
    public bool ResizeItemsOnNextUpdate { get; set; }

    public int ActualItems { get; private set; }

    public ICarouselDataSource? Source
    {
        get => _source.Target;
        set
        {
            if (value is not null) _source = new(value);
        }
    }

    /// <summary>The index of the item on the current page.</summary>
    public int ActualIndexFromPage => ActualItems switch
    {
        <= 1 => Page,
        2 => Page % 2,
        _ => (Page + ActualItems - 2) % ActualItems,
    };

    protected override int IndicatedPage => ActualIndexFromPage;

    public void GoToActualIndex(int index)
    {
        if (ActualItems == 0) return;
        var page = ActualItems switch { 1 => 0, 2 => index == 0 ? 2 : 3, _ => index == ActualItems - 1 ? 1 : index + 2 };
        GoToPage(page, snap: true);
    }

    public void ReloadSubviews()
    {
        RecycleAllSubviews();
        if (Source is not { } source) return;
        ActualItems = source.NumberOfItems(this);
        // The first and the last page are repeated at the opposite ends, for seamless wrapping.
        var pages = ActualItems switch { <= 1 => ActualItems, 2 => 5, _ => ActualItems + 2 };
        for (var page = 0; page < pages; page++)
        {
            var index = ActualItems <= 2 ? page % ActualItems : (page + ActualItems - 2) % ActualItems;
            var item = source.Item(this, index);
            item.SetParent(ScrollContents.Object);
            item.SiblingIndex = page;
            _objToIndex[item] = index;
        }
        ResizeItems(source);
        if (PagingIndicator.IsAlive()) PagingIndicator.PageCount = ActualItems;
        GoToActualIndex(0);
    }

    public void RecycleAllSubviews()
    {
        _lastTouched = Clock.Time;
        foreach (var item in ScrollContents.Object.Children.ToArray())
        {
            if (Source is { } source && _objToIndex.TryGetValue(item, out var index)) source.RecycleItem(this, index, item);
            else item.Destroy();
            // Pages are counted by the content's children, so removed ones have to be detached.
            if (item.Parent == ScrollContents.Object) item.SetParent(null);
        }
        _objToIndex.Clear();
    }

    public override void Update()
    {
        base.Update();
        if (ResizeItemsOnNextUpdate && Source is { } source) ResizeItems(source);
        ResizeItemsOnNextUpdate = false;
        // A finger that rests on a page or presses its button doesn't drag.
        if (World.Pointer.Touches is [var finger, ..] && World.Pointer.ToLocal(Rect, finger.Position) is { } at && Rect.Box.Contains(at)) Touched();
        if (CanAutoScroll && !DragStarted && PageCount > 1 && Clock.Time - _lastTouched >= AUTO_SCROLL_THRESHOLD)
        {
            _lastTouched = Clock.Time + 1;
            LockToPage(Page + 1 < PageCount ? Page + 1 : 0);
        }
        ShowNeighbours();
    }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        base.OnBeginDrag(pointer);
        Touched();
    }

    public override void OnDrag(PointerEvent pointer)
    {
        base.OnDrag(pointer);
        Touched();
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        base.OnEndDrag(pointer);
        Touched();
    }

    public override void OnScroll(PointerEvent pointer)
    {
        base.OnScroll(pointer);
        Touched();
    }

    /// <summary>Jumps from a repeated page to the identical original one.</summary>
    public override void LockToPage(int targetPage)
    {
        var last = PageCount - 1;
        if (ActualItems >= 2 && (targetPage <= 0 || targetPage >= last))
        {
            var round = ActualItems == 2 ? 2 : ActualItems;
            var twin = targetPage <= 0 ? targetPage + round : targetPage - round;
            Shift(twin - targetPage);
            targetPage = twin;
        }
        base.LockToPage(targetPage);
    }

    private void Touched() => _lastTouched = Math.Max(_lastTouched, Clock.Time);

    private void ResizeItems(ICarouselDataSource source)
    {
        var width = 0f;
        foreach (var item in ScrollContents.Object.Children)
        {
            if (!_objToIndex.TryGetValue(item, out var index)) continue;
            var size = source.SizeForItem(this, index);
            item.Rect.SetInsetAndSize(width, 0, size.X, size.Y);
            width += size.X;
        }
        ScrollContents.SetSize(Axis.Horizontal, width);
    }

    /// <summary>Only visible pages are drawn.</summary>
    private void ShowNeighbours()
    {
        if (PageCount < 2) return;
        var position = GetContentPosition();
        var other = position > Page ? Page + 1 : position < Page ? Page - 1 : Page;
        var children = ScrollContents.Object.Children;
        for (var i = 0; i < children.Count; i++) children[i].Active = i == Page || i == other || (ShowsNeighbours && Math.Abs(i - position) < 2);
    }
}
