using Vantorial.Engine;

namespace QV;

/// <summary>A pager for cards side by side.</summary>
public sealed class CardPaginatedScrollRect() : CardPager(Axis.Horizontal)
{
    /// <summary>Raised when the pager arrives at a page or starts moving to it.</summary>
    public event Action<CardPaginatedScrollRect, int>? WillGotoPage;

    protected override void OnWillGotoPage(int page) => WillGotoPage?.Invoke(this, page);
}
