using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A pager with one card per page. Only cards around the current page exist; others are created as the player
/// approaches them. The data source is held by a weak reference, so the screen has to keep it.
/// </summary>
public sealed class CardPaginatedScrollRect : HorizontalPaginatedScrollRect
{
    private readonly SortedDictionary<int, SceneObject> _cards = [];
    private Weak<ISimpleScrollDataSource> _dataSource;
    private int _numItems;

    /// <summary>The number of cards on each side of the current page.</summary>
    [Set] public int FocusBufferWidth { get; set; } = 2;

    /// <summary>Raised when the pager arrives at a page or starts moving to it.</summary>
    public event Action<CardPaginatedScrollRect, int>? WillGotoPage;

    public event Action<PointerEvent>? Dragged;

    public override int PageCount => _numItems;

    public ISimpleScrollDataSource? DataSource => _dataSource.Target;

    /// <summary>
    /// Reads the number of pages from the data source. Existing cards are returned to the previous source.
    /// </summary>
    public void Setup(ISimpleScrollDataSource scrollDataSource, int bufferWidth)
    {
        Recycle();
        (_dataSource, FocusBufferWidth, _numItems) = (new(scrollDataSource), bufferWidth, scrollDataSource.NumberOfItems(Object));
        FitContents();
    }

    /// <summary>Jumps to a page and creates its neighbours.</summary>
    public void SetupAtIndex(int index)
    {
        GoToPage(index, snap: true);
        while (CreateNextCard()) { }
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
        foreach (var index in _cards.Keys.Where(index => Math.Abs(index - Page) > FocusBufferWidth).ToArray()) Return(index);
    }

    public override void LockToPage(int targetPage)
    {
        base.LockToPage(targetPage);
        if (PageCount > 0) WillGotoPage?.Invoke(this, Math.Clamp(targetPage, 0, PageCount - 1));
    }

    public override void OnDrag(PointerEvent pointer)
    {
        base.OnDrag(pointer);
        if (DragStarted) Dragged?.Invoke(pointer);
    }

    /// <summary>The width covers all pages, with or without cards.</summary>
    private void FitContents()
    {
        var width = Rect.Width * Math.Max(1, _numItems);
        if (MathF.Abs(ScrollContents.Width - width) > 0.01f) ScrollContents.SetSize(Axis.Horizontal, width);
    }

    /// <summary>Creates the missing card that is nearest to the current page.</summary>
    private bool CreateNextCard()
    {
        if (DataSource is not { } source) return false;
        for (var distance = 0; distance <= FocusBufferWidth; distance++)
            foreach (var index in (ReadOnlySpan<int>)[Page + distance, Page - distance])
            {
                if (index < 0 || index >= _numItems || _cards.ContainsKey(index)) continue;
                var card = _cards[index] = source.Item(Object, index);
                card.SetParent(ScrollContents.Object);
                card.Transform.LocalScale = Vector3.One;
                (card.Rect.AnchorMin, card.Rect.AnchorMax) = (new((float)index / _numItems, 0), new((index + 1f) / _numItems, 1));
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
