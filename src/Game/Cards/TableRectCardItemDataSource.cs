using System.Numerics;

namespace QV;

/// <summary>Lays out cards in rows for a table: each row of cards is followed by a row with their footers.</summary>
public sealed class TableRectCardItemDataSource<T> where T : class
{
    private List<T> _originalList = [];

    public IReadOnlyList<(TableRectCardItemDataType Type, T? Item)> Items { get; private set; } = [];
    public int ItemsPerRow { get; private set; } = 1;
    public Vector2 CardSize { get; set; }
    public Vector2 FooterSize { get; set; }

    public void Setup(List<T> dataList, int itemsPerRow)
    {
        (_originalList, ItemsPerRow) = ([.. dataList], itemsPerRow);
        var items = new List<(TableRectCardItemDataType, T?)>();
        for (var start = 0; start < dataList.Count; start += itemsPerRow)
            foreach (var (full, empty) in new[] { (TableRectCardItemDataType.Card, TableRectCardItemDataType.EmptyCard),
                (TableRectCardItemDataType.Footer, TableRectCardItemDataType.EmptyFooter) })
                for (var i = start; i < start + itemsPerRow; i++) items.Add(i < dataList.Count ? (full, dataList[i]) : (empty, null));
        Items = items;
    }

    public Vector2 SizeForIndex(int index) =>
        Items[index].Type is TableRectCardItemDataType.Card or TableRectCardItemDataType.EmptyCard ? CardSize : FooterSize;

    /// <summary>Returns -1 for items that are not in the list.</summary>
    public int CardIndexForItem(T item) => _originalList.IndexOf(item) is >= 0 and var at ? at / ItemsPerRow * 2 * ItemsPerRow + at % ItemsPerRow : -1;

    /// <inheritdoc cref="CardIndexForItem"/>
    public int FooterIndexForItem(T item) => CardIndexForItem(item) is >= 0 and var card ? card + ItemsPerRow : -1;
}
