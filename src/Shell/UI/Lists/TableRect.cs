using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A vertical list of sections, each with a header, items that wrap into rows, and a footer. Only items in or near
/// the view have objects. Positions are measured from the upper left corner of the content, downwards.
/// </summary>
public sealed partial class TableRect : QKScrollRect
{
    private const float MinFillThreshold = 5;

    private readonly List<SectionData> _allSectionData = [];
    private readonly Dictionary<int, ItemData> _objectToItem = [];
    private Weak<ITableDataSource> _dataSource;
    private Weak<ITableDataSourceAdditions> _dataSourceAdditions;
    private Weak<ITableDelegate> _tableDelegate;

    [Set] public float LeftMargin { get; set; }
    [Set] public float RightMargin { get; set; }
    [Set] public float TopMargin { get; set; }
    [Set] public float BottomMargin { get; set; }
    [Set] public float SectionSpacing { get; set; }
    [Set] public float ItemSpacing { get; set; }

    /// <summary>The spacing between a header and the first row below it.</summary>
    [Set] public float HeaderSpacing { get; set; }

    /// <summary>Whether the header of the topmost section stays in view.</summary>
    [Set] public bool StickyHeaders { get; set; }

    /// <summary>The minimum height of the content, if above 0.</summary>
    [Set] public float MinimumContentHeight { get; set; }

    /// <summary>
    /// Whether each row is drawn above the one below it, so that tall hero pictures go behind the names above them.
    /// </summary>
    [Set] public bool UpperRowsInFront { get; set; }

    /// <summary>
    /// Rows are returned at twice this distance from the view. Negative values are outside of the view.
    /// </summary>
    [Set] public float RecycleDelta { get; set; } = -20;

    /// <summary>
    /// The spacing between rows of items. Also the scroll distance after which the table is refilled.
    /// </summary>
    [Set]
    public float LineSpacing
    {
        get;
        set
        {
            field = value;
            FillThreshold = MathF.Max(MinFillThreshold, MathF.Abs(value));
        }
    }

    /// <summary>The height at which everything fits without scrolling, after <see cref="ReloadData"/>.</summary>
    public float NeededHeight { get; private set; }

    /// <summary>Stops updates while a screen opens or closes.</summary>
    public bool SkipUpdateTableRect { get; set; }

    public float FillThreshold { get; private set; } = MinFillThreshold;

    public ITableDataSource? DataSource { get => _dataSource.Target; set => _dataSource = new(value); }
    public ITableDataSourceAdditions? DataSourceAdditions { get => _dataSourceAdditions.Target; set => _dataSourceAdditions = new(value); }
    public ITableDelegate? TableDelegate { get => _tableDelegate.Target; set => _tableDelegate = new(value); }

    /// <summary>
    /// Queries the data source again and resizes the content. Rows are created by <see cref="ReloadUI"/>.
    /// </summary>
    public void ReloadData()
    {
        RecycleChildren(recycleAll: true);
        _allSectionData.Clear();
        _objectToItem.Clear();
        if (DataSource is not { } source) return;
        var sections = source.NumberOfSections(this);
        for (var section = 0; section < sections; section++) _allSectionData.Add(new(section, source.NumberOfItems(this, section)));
        LayOut(source);
    }

    public void ReloadUI(bool reloadEverything)
    {
        if (reloadEverything) RecycleChildren(recycleAll: true);
        FillChildren();
        TableRectLayoutDidChange();
    }

    public void ReloadDataAndUI()
    {
        ReloadData();
        ReloadUI(reloadEverything: false);
    }

    /// <summary>Reloads everything, and stays at the same scroll position.</summary>
    public void ReloadInPlace()
    {
        var position = Math.Clamp(VerticalNormalizedPosition, 0, 1);
        ReloadData();
        VerticalNormalizedPosition = position;
        ReloadUI(reloadEverything: false);
    }

    /// <summary>
    /// Call it if only sizes have changed. The numbers of sections and items must be the same; existing rows are
    /// kept.
    /// </summary>
    public void ReflowUI()
    {
        if (DataSource is not { } source) return;
        LayOut(source);
        var threshold = FillThreshold;
        FillThreshold = Rect.Height;
        ReloadUI(reloadEverything: false);
        FillThreshold = threshold;
    }

    public static int SortIndexPathAscending(IndexPath one, IndexPath two) =>
        one.Section != two.Section ? one.Section.CompareTo(two.Section) : one.Index.CompareTo(two.Index);

    protected override void OnCreated()
    {
        base.OnCreated();
        Horizontal = false;
    }

    private void LayOut(ITableDataSource source)
    {
        var y = TopMargin;
        for (var i = 0; i < _allSectionData.Count; i++)
        {
            y = LayOut(source, _allSectionData[i], y);
            if (i + 1 < _allSectionData.Count) y += DataSourceAdditions?.SpacingForSection(this, i) ?? SectionSpacing;
        }
        NeededHeight = MathF.Max(MinimumContentHeight, y) + BottomMargin;
        ResizeContent(MathF.Max(Rect.Height, NeededHeight));
    }

    /// <returns>The lower end of the section.</returns>
    private float LayOut(ITableDataSource source, SectionData section, float top)
    {
        // The source may set the margins of each section here.
        var header = source.SizeForHeader(this, section.Section);
        var (width, right) = (Rect.Width, Rect.Width - RightMargin);
        section.Header.Rect = new(0, top, header.X, header.Y);

        var (x, y) = (LeftMargin, top + header.Y + (header.Y > 0 && section.ItemCount > 0 ? HeaderSpacing : 0));
        var (row, rowHeight) = (0, 0f);
        for (var i = 0; i < section.ItemCount; i++)
        {
            var size = source.SizeForItem(this, section.Section, i);
            if (i > 0 && x + size.X > right)
            {
                y += rowHeight + LineSpacing;
                (x, row, rowHeight) = (LeftMargin, row + 1, 0);
            }
            var item = section.Items[i];
            item.Row = row;
            item.Rect = new(x, y, size.X, size.Y);
            rowHeight = MathF.Max(rowHeight, size.Y);
            x += size.X + ItemSpacing;
        }
        y += rowHeight;

        var footer = source.SizeForFooter(this, section.Section);
        section.Footer.Rect = new(0, y, footer.X, footer.Y);
        y += footer.Y;
        section.Rect = new(0, top, width, y - top);
        return y;
    }

    /// <summary>Keeps the upper edge in place.</summary>
    private void ResizeContent(float height)
    {
        var previous = Content.Height;
        Content.SetSize(Axis.Vertical, height);
        Content.AnchoredPosition += new Vector2(0, (1 - Content.Pivot.Y) * (previous - height));
    }

    public readonly record struct IndexPath(int Section, int Index)
    {
        public static readonly IndexPath None = new(-1, -1);
    }

    /// <summary>The position of a header, an item or a footer, and its object if it has one.</summary>
    private sealed class ItemData(int section, int index)
    {
        public int Section => section;

        /// <summary>-1 for headers and footers.</summary>
        public int Index => index;

        public int Row { get; set; } = -1;
        public bool IsHeader { get; init; }
        public bool IsFooter { get; init; }
        public PageArea Rect { get; set; }

        /// <summary>Owned by the data source, which may have destroyed it.</summary>
        public SceneObject? SceneObject { get; set; }
    }

    private sealed class SectionData
    {
        public int Section { get; }
        public int ItemCount => Items.Length;
        public ItemData Header { get; }
        public ItemData Footer { get; }
        public ItemData[] Items { get; }
        public PageArea Rect { get; set; }

        public SectionData(int section, int itemCount)
        {
            Section = section;
            Header = new(section, -1) { IsHeader = true };
            Footer = new(section, -1) { IsFooter = true };
            Items = new ItemData[itemCount];
            for (var i = 0; i < itemCount; i++) Items[i] = new(section, i);
        }
    }
}
