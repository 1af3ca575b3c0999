using Vantorial.Engine;

namespace QV;

/// <summary>A pager for cards one below the other.</summary>
public sealed class CardPaginatedScrollRectVertical() : CardPager(Axis.Vertical)
{
    /// <summary>Raised when the pager arrives at a page or starts moving to it.</summary>
    public event Action<CardPaginatedScrollRectVertical, int>? WillGotoPage;

    /// <summary>Raised when a drag has ended and the pager moves to its page.</summary>
    public event Action<PointerEvent>? DragEnded;

    public override void OnEndDrag(PointerEvent pointer)
    {
        var wasDragged = DragStarted;
        base.OnEndDrag(pointer);
        if (wasDragged) DragEnded?.Invoke(pointer);
    }

    protected override void OnWillGotoPage(int page) => WillGotoPage?.Invoke(this, page);
}
