using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A pager with one card per page. Only cards around the current page exist; others are created as the player
/// approaches them. The data source is held by a weak reference, so the screen has to keep it.
/// </summary>
/// <param name="axis">The direction in which the pages follow each other.</param>
public abstract class CardPager(Axis axis) : PaginatedScrollRect(axis)
{
    private readonly SortedDictionary<int, SceneObject> _cards = [];
    private Weak<ISimpleScrollDataSource> _dataSource;
    private int _numItems;

    /// <summary>The number of cards on each side of the current page.</summary>
    [Set] public int FocusBuffer { get; set; } = 2;

    public event Action<PointerEvent>? Dragged;

    public override int PageCount => _numItems;

    public ISimpleScrollDataSource? DataSource => _dataSource.Target;

    /// <summary>
    /// Reads the number of pages from the data source. Existing cards are returned to the previous source.
    /// </summary>
    public void Setup(ISimpleScrollDataSource scrollDataSource, int buffer)
    {
        Recycle();
        (_dataSource, FocusBuffer, _numItems) = (new(scrollDataSource), buffer, scrollDataSource.NumberOfItems(Object));
        FitContents();
    }

    /// <summary>Jumps to a page. Its neighbours follow in the next frames.</summary>
    public void SetupAtIndex(int index)
    {
        GoToPage(index, snap: true);
        CreateNextCard();
    }

    /// <summary>Returns all cards to the data source.</summary>
    public void Recycle()
    {
        foreach (var index in _cards.Keys.ToArray()) Return(index);
    }

    /// <summary>Returns the card of a page, or null.</summary>
    public SceneObject? CardAt(int index) => _cards.GetValueOrDefault(index).Live();

    public override void Update()
    {
        FitContents();
        base.Update();
        if (DragStarted) return;
        // One per frame, since large cards take long to create.
        CreateNextCard();
        foreach (var index in _cards.Keys.Where(index => Math.Abs(index - Page) > FocusBuffer).ToArray()) Return(index);
    }

    public override void LockToPage(int targetPage)
    {
        base.LockToPage(targetPage);
        if (PageCount > 0) OnWillGotoPage(Math.Clamp(targetPage, 0, PageCount - 1));
    }

    public override void OnDrag(PointerEvent pointer)
    {
        base.OnDrag(pointer);
        if (DragStarted) Dragged?.Invoke(pointer);
    }

    /// <summary>Called when the pager arrives at a page or starts moving to it.</summary>
    protected abstract void OnWillGotoPage(int page);

    /// <summary>The content has room for all pages, with or without cards.</summary>
    private void FitContents()
    {
        var (size, now) = IsHorizontal ? (Rect.Width, ScrollContents.Width) : (Rect.Height, ScrollContents.Height);
        size *= Math.Max(1, _numItems);
        if (MathF.Abs(now - size) > 0.01f) ScrollContents.SetSize(Axis, size);
    }

    /// <summary>Creates the missing card that is nearest to the current page.</summary>
    private bool CreateNextCard()
    {
        if (DataSource is not { } source) return false;
        for (var distance = 0; distance <= FocusBuffer; distance++)
            foreach (var index in (ReadOnlySpan<int>)[Page + distance, Page - distance])
            {
                if (index < 0 || index >= _numItems || _cards.ContainsKey(index)) continue;
                var card = _cards[index] = source.Item(Object, index);
                card.SetParent(ScrollContents.Object);
                card.Transform.LocalScale = Vector3.One;
                var (start, end) = ((float)index / _numItems, (index + 1f) / _numItems);
                (card.Rect.AnchorMin, card.Rect.AnchorMax) = IsHorizontal
                    ? (new Vector2(start, 0), new Vector2(end, 1))
                    : (new Vector2(0, 1 - end), new Vector2(1, 1 - start));
                (card.Rect.OffsetMin, card.Rect.OffsetMax) = (default, default);
                return true;
            }
        return false;
    }

    private void Return(int index)
    {
        _cards.Remove(index, out var card);
        if (!card.IsAlive()) return;
        if (DataSource is { } source) source.RecycleItem(Object, index, card);
        else card.Destroy();
    }
}
