using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Pages of any number, one card each. Only the cards around the present page exist; the others are made while the player
/// comes near. The data source is held weakly: the screen must keep it.
/// </summary>
public sealed class CardPaginatedScrollRect : HorizontalPaginatedScrollRect
{
    private readonly SortedDictionary<int, SceneObject> _cards = [];
    private Weak<ISimpleScrollDataSource> _dataSource;
    private int _numItems;

    /// <summary>So many cards exist on each side of the present page.</summary>
    [Set] public int FocusBufferWidth { get; set; } = 2;

    /// <summary>Called when the pager comes to rest on a page, or is on its way there.</summary>
    public event Action<CardPaginatedScrollRect, int>? WillGotoPage;

    public event Action<PointerEvent>? Dragged;

    public override int PageCount => _numItems;

    public ISimpleScrollDataSource? DataSource => _dataSource.Target;

    /// <summary>Takes the number of pages from the data source. Cards that exist go back to the former one.</summary>
    public void Setup(ISimpleScrollDataSource scrollDataSource, int bufferWidth)
    {
        Recycle();
        (_dataSource, FocusBufferWidth, _numItems) = (new(scrollDataSource), bufferWidth, scrollDataSource.NumberOfItems(Object));
        FitContents();
    }

    /// <summary>Shows a page at once, with its neighbours.</summary>
    public void SetupAtIndex(int index)
    {
        GoToPage(index, snap: true);
        while (MakeNext()) { }
    }

    /// <summary>Gives back all cards.</summary>
    public void Recycle()
    {
        foreach (var index in _cards.Keys.ToArray()) Return(index);
    }

    /// <summary>The card of a page, if it exists.</summary>
    public SceneObject? CardAt(int index) => _cards.GetValueOrDefault(index).Live();

    public override void Update()
    {
        FitContents();
        base.Update();
        if (DragStarted) return;
        // One a frame: a large card takes a while to make.
        MakeNext();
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

    /// <summary>As wide as all pages, whether they have a card or not.</summary>
    private void FitContents()
    {
        var width = Rect.Width * Math.Max(1, _numItems);
        if (MathF.Abs(ScrollContents.Width - width) > 0.01f) ScrollContents.SetSize(Axis.Horizontal, width);
    }

    /// <summary>Makes the missing card that is nearest to the present page.</summary>
    private bool MakeNext()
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
