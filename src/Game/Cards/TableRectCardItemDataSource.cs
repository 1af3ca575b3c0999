using System.Numerics;

namespace QV;

/// <summary>Lays out cards in rows for a table: each row of cards is followed by a row with their footers.</summary>
public sealed class TableRectCardItemDataSource<T> where T : class
{
    public enum CellType { None, Card, EmptyCard, Footer, EmptyFooter }

    private List<T> _originalList = [];

    public IReadOnlyList<(CellType Type, T? Item)> Items { get; private set; } = [];
    public int ItemsPerRow { get; private set; } = 1;
    public Vector2 CardSize { get; set; }
    public Vector2 FooterSize { get; set; }

    public void Setup(List<T> dataList, int itemsPerRow)
    {
        (_originalList, ItemsPerRow) = ([.. dataList], itemsPerRow);
        var items = new List<(CellType, T?)>();
        for (var start = 0; start < dataList.Count; start += itemsPerRow)
            foreach (var (full, empty) in new[] { (CellType.Card, CellType.EmptyCard), (CellType.Footer, CellType.EmptyFooter) })
                for (var i = start; i < start + itemsPerRow; i++) items.Add(i < dataList.Count ? (full, dataList[i]) : (empty, null));
        Items = items;
    }

    public Vector2 SizeForIndex(int index) => Items[index].Type is CellType.Card or CellType.EmptyCard ? CardSize : FooterSize;

    /// <summary>Returns -1 for items that are not in the list.</summary>
    public int CardIndexForItem(T item) => _originalList.IndexOf(item) is >= 0 and var at ? at / ItemsPerRow * 2 * ItemsPerRow + at % ItemsPerRow : -1;

    /// <inheritdoc cref="CardIndexForItem"/>
    public int FooterIndexForItem(T item) => CardIndexForItem(item) is >= 0 and var card ? card + ItemsPerRow : -1;
}
