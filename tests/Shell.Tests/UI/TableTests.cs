using System.Numerics;
using System.Runtime.CompilerServices;
using Vantorial.Engine;
using Vantorial.Tests;
using IndexPath = QV.TableRect.IndexPath;
using ScrollPosition = QV.TableRect.TableRectScrollPosition;

namespace QV.Tests.UI;

public sealed class TableTests : PageTest
{
    private readonly TableRect _table;
    private readonly Source _source;

    public TableTests()
    {
        var list = Page.Make("ui/table");
        list.Rect.SetInsetAndSize(10, 50, 300, 400);
        _table = list.Need<TableRect>();
        _source = new(Place("Row", 0, 0, 10, 10));
        _table.DataSource = _source;
    }

    [Fact]
    public void Ten_thousand_rows_scroll_without_allocations_and_with_a_handful_of_objects()
    {
        _source.Sections = [.. Enumerable.Repeat(100, 100)];
        _source.HeaderHeight = 24;
        _table.StickyHeaders = true;
        _table.ReloadDataAndUI();
        ScrollBy(3000, 100);
        var objects = Count(Page);
        Assert.InRange(Allocations.Of(() => ScrollBy(10_000, 200)), 0, 1000);
        Assert.Equal(objects, Count(Page));
        Assert.InRange(_source.RowsOut, 10, 14);
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("YES", true)]
    public void A_template_decides_whether_headers_are_sticky(string symbol, bool areSticky)
    {
        _table.StickyHeaders = !areSticky;
        var guide = _table.Object.Add(new TemplateAssetTableRectMarginsGuide { StickyHeaders = symbol });
        guide.Setup(null, new LiteralTemplateSource(), guide);
        Assert.Equal(areSticky, _table.StickyHeaders);
    }

    [Fact]
    public void All_visible_rows_exist_at_any_scroll_position()
    {
        _source.Sections = [3, 0, 40, 1, 25];
        _source.HeaderHeight = 24;
        _source.FooterHeight = 10;
        _table.ReloadDataAndUI();
        for (var position = 1f; position >= 0; position -= 0.013f)
        {
            _table.VerticalNormalizedPosition = position;
            World.Run();
            for (var y = 5; y < 400; y += 10)
            {
                var path = _table.IndexPathForPointInTable(new(20, y), false);
                if (path != IndexPath.None) Assert.True(_table.ItemAt(path).IsAlive(), $"{path} at {position}");
            }
        }
    }

    [Fact]
    public void Headers_without_a_height_are_not_requested_between_rows()
    {
        _source.Sections = [3, 3, 3];
        _table.ReloadDataAndUI();
        Assert.True(_table.ItemAt(new(2, 2)).IsAlive());
        Assert.Equal([0], _source.RequestedHeaders);
    }

    [Fact]
    public void A_taller_window_shows_more_rows()
    {
        _source.Sections = [40];
        _table.ReloadDataAndUI();
        _table.Rect.SetInsetAndSize(10, 50, 300, 600);
        World.Run();
        Assert.True(_table.ItemAt(_table.IndexPathForPointInTable(new(20, 590), false)).IsAlive());
    }

    [Fact]
    public void Items_wrap_into_rows_as_high_as_the_highest()
    {
        _source.Sections = [4, 1];
        _source.SizeOf = (_, index) => new(index == 3 ? 500 : 130, index == 1 ? 60 : 40);
        _table.LeftMargin = 10;
        _table.RightMargin = 10;
        _table.TopMargin = 20;
        _table.LineSpacing = 6;
        _table.ItemSpacing = 4;
        _table.SectionSpacing = 30;
        _source.HeaderHeight = 24;
        _table.ReloadDataAndUI();
        Assert.Equal(new(10, 44, 130, 40), AreaOf(0, 0));
        Assert.Equal(new(144, 44, 130, 60), AreaOf(0, 1));
        Assert.Equal(new(10, 110, 130, 40), AreaOf(0, 2));
        // It is wider than the list, so it gets its own row.
        Assert.Equal(new(10, 156, 500, 40), AreaOf(0, 3));
        Assert.Equal(new(10, 250, 130, 40), AreaOf(1, 0));
        Assert.Equal(400, _table.Content.Height);
    }

    [Fact]
    public void A_header_stays_at_the_top_until_the_next_section_pushes_it_out()
    {
        _source.Sections = [20, 20];
        _source.HeaderHeight = 24;
        _table.StickyHeaders = true;
        _table.ReloadDataAndUI();
        ScrollBy(200, 1);
        Assert.Equal(0, TopOf(_table.HeaderAt(0)!));
        Assert.Equal(_table.HeaderAt(0), _table.Content.Object.Children[^1]);
        ScrollBy(614, 1);
        Assert.Equal(-14, TopOf(_table.HeaderAt(0)!), 3);
        ScrollBy(20, 1);
        Assert.Equal(0, TopOf(_table.HeaderAt(1)!), 3);
    }

    [Fact]
    public void A_tap_on_a_sticky_header_does_not_reach_the_row_behind_it()
    {
        _source.Sections = [20];
        _source.HeaderHeight = 24;
        _table.StickyHeaders = true;
        _table.ReloadDataAndUI();
        ScrollBy(200, 1);
        var (row, taps) = (_table.ItemAt(_table.IndexPathForPointInTable(new(20, 212), false))!, 0);
        row.Add<InteractiveItem>();
        row.Add<DarkenButton>().Setup(_ => taps++);
        World.Tap(_table.HeaderAt(0)!);
        Assert.Equal(0, taps);
        World.Tap(row);
        Assert.Equal(1, taps);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(30, 0)]
    [InlineData(130, 1)]
    public void A_header_has_its_background_only_at_the_top(float scrolled, int section)
    {
        _source.Sections = [2, 40];
        _source.HeaderHeight = 24;
        _table.StickyHeaders = true;
        _table.ReloadDataAndUI();
        SceneObject[] headers = [_table.HeaderAt(0)!, _table.HeaderAt(1)!];
        foreach (var header in headers) header.Add(new StickyHeader { Background = new SceneObject("sheet", header, layout: true) });
        ScrollBy(scrolled, 2);
        _table.ReloadUI(reloadEverything: false);
        Assert.Equal([section], Enumerable.Range(0, 2).Where(at => _table.HeaderAt(at) == headers[at] && headers[at].Find("sheet")!.Active));
    }

    [Fact]
    public void The_table_does_not_keep_its_screen_alive()
    {
        _table.DataSource = null;
        SetSourceThatNobodyKeeps();
        GC.Collect();
        Assert.Null(_table.DataSource);
        _table.ReloadDataAndUI();
        Assert.Null(_table.ItemAt(0, 0));
    }

    [Fact]
    public void Rows_are_found_by_place_and_by_object()
    {
        _source.Sections = [5, 0, 30];
        _source.HeaderHeight = 24;
        _table.ReloadDataAndUI();
        Assert.Equal(new(0, 1), _table.IndexPathForPointInTable(new(5, 24 + 60), false));
        Assert.Equal(IndexPath.None, _table.IndexPathForPointInTable(new(5, 10), false));
        Assert.Equal(new(0, 0), _table.IndexPathForPointInTable(new(5, 10), true));
        Assert.Equal(new(0, 4), _table.IndexPathForPointInTable(new(5, 235), true));
        Assert.Equal(new(2, 29), _table.IndexPathForPointInTable(new(5, 9000), true));
        Assert.Equal(new(0, 3), _table.IndexPathForObject(_table.ItemAt(0, 3)));
        Assert.Equal(IndexPath.None, _table.IndexPathForObject(_table.HeaderAt(0)));
        Assert.Equal(new(2, 2), _table.VisibleIndexPaths(false, true)[^1]);
        Assert.Equal(new(2, 3), _table.VisibleIndexPaths(false, false)[^1]);
    }

    [Theory]
    [InlineData(ScrollPosition.Top, 10)]
    [InlineData(ScrollPosition.Middle, 175)]
    [InlineData(ScrollPosition.Bottom, 340)]
    public void An_item_can_be_scrolled_to(ScrollPosition position, float top)
    {
        _source.Sections = [100];
        (_table.TopMargin, _table.BottomMargin) = (10, 20);
        _table.ReloadDataAndUI();
        _table.ScrollTarget = _table.GetVerticalNormalizedPositionToIndexPath(new(0, 50), position);
        World.Run(40);
        Assert.Equal(-1, _table.ScrollTarget);
        Assert.Equal(top, TopOf(_table.ItemAt(0, 50)!), 1);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(240)]
    public void Automatic_scrolling_is_equally_fast_at_all_frame_rates(int rate)
    {
        _source.Sections = [100];
        _table.ReloadDataAndUI();
        _table.ScrollTarget = 0;
        Frames(rate / 30, 1d / rate);
        Assert.Equal(0.85f, _table.VerticalNormalizedPosition, 3);
        Frames(rate, 1d / rate);
        Assert.Equal((0, -1), (_table.VerticalNormalizedPosition, _table.ScrollTarget));
    }

    [Fact]
    public void A_reflow_takes_new_sizes_and_keeps_the_rows()
    {
        _source.Sections = [30];
        _table.ReloadDataAndUI();
        var row = _table.ItemAt(0, 1);
        _source.SizeOf = (_, index) => new(300, index == 0 ? 100 : 40);
        _table.ReflowUI();
        Assert.Equal(row, _table.ItemAt(0, 1));
        Assert.Equal(new(0, 100, 300, 40), AreaOf(0, 1));
    }

    [Fact]
    public void A_table_extends_under_the_unsafe_area_but_its_rows_do_not()
    {
        World.Service<SafeAreaUtil>().DeviceArea = new(0, 68, 640, 1384 - 68);
        _source.Sections = [50];
        _table.AdjustForSafeArea(Edge.Bottom, true, true);
        _table.ReloadDataAndUI();
        Assert.Equal(434, _table.Rect.Height);
        _table.VerticalNormalizedPosition = 0;
        World.Run();
        Assert.Equal(400, TopOf(_table.ItemAt(0, 49)!) + 40, 2);
    }

    [Fact]
    public void A_sideways_drag_on_a_list_turns_the_pages_around_it()
    {
        var pages = Place("pages", 0, 0, 320, 600);
        var book = Place("book", 0, 0, 960, 600, pages);
        var pager = pages.Add(new ScrollView { Content = book.Rect, Horizontal = true, Vertical = false });
        _table.Object.SetParent(book);
        _table.EnableSendEventsToParent = true;
        _source.Sections = [100];
        _table.ReloadDataAndUI();
        var at = MiddleOf(_table);
        World.Drag(at, at + new Vector2(-200, 10));
        Assert.True(pager.HorizontalNormalizedPosition > 0.1f);
        Assert.Equal(1, _table.VerticalNormalizedPosition, 3);
    }

    [Fact]
    public void Views_that_hand_a_drag_to_each_other_scroll_and_are_logged_once()
    {
        var logged = new List<string>();
        World.Log.Written += (_, text) => logged.Add(text);
        var outer = Place("outer", 0, 0, 320, 600);
        var content = Place("content", 0, 0, 320, 1200, outer);
        outer.Add(new QKScrollRect { Content = content.Rect, Horizontal = false, EnableSendEventsToChildren = true });
        _table.Object.SetParent(content);
        _table.EnableSendEventsToParent = true;
        _source.Sections = [100];
        _table.ReloadDataAndUI();
        World.Drag(MiddleOf(_table), MiddleOf(_table) + new Vector2(0, 100));
        Assert.True(_table.VerticalNormalizedPosition < 1);
        Assert.Contains(_table.Object.Path, Assert.Single(logged));
    }

    [Fact]
    public void A_view_takes_drags_from_others_again_after_a_handler_has_failed()
    {
        var outer = Place("outer", 0, 0, 320, 600).Add(new QKScrollRect { Content = _table.Rect });
        _table.Object.SetParent(outer.Object);
        Assert.Throws<InvalidOperationException>(() => _table.DoForParents<QKScrollRect>(null!, static (_, _) => throw new InvalidOperationException()));
        var reached = new List<QKScrollRect>();
        outer.DoForChildren<QKScrollRect>(null!, (view, _) => reached.Add(view));
        Assert.Equal([_table], reached);
    }

    [Fact]
    public void A_list_reports_its_movement_after_a_drag_and_a_touch_stops_automatic_scrolling()
    {
        var glided = 0f;
        _source.Sections = [500];
        _table.OnGlide.Add(movement => glided += movement.Y);
        _table.ReloadDataAndUI();
        var at = MiddleOf(_table);
        World.Drag(at, at + new Vector2(0, 200), 5);
        var place = _table.Content.AnchoredPosition.Y;
        World.Run(20);
        Assert.Equal(_table.Content.AnchoredPosition.Y - place, glided, 25f);
        Assert.True(glided > 50);

        _table.ScrollTarget = 1;
        World.Run();
        World.Drag(at, at + new Vector2(0, 30), 3);
        Assert.Equal(-1, _table.ScrollTarget);
        _table.ScrollTarget = 1.5f;
        World.Run(60);
        Assert.Equal((1, -1), (_table.VerticalNormalizedPosition, _table.ScrollTarget));
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private void SetSourceThatNobodyKeeps()
    {
        _table.DataSource = new Source(Place("Row", 0, 0, 10, 10)) { Sections = [5] };
        _table.ReloadDataAndUI();
        Assert.True(_table.ItemAt(0, 0).IsAlive());
    }

    private void ScrollBy(float distance, int frames)
    {
        for (var i = 0; i < frames; i++)
        {
            _table.Content.AnchoredPosition += new Vector2(0, distance / frames);
            World.Run();
        }
    }

    private PageArea AreaOf(int section, int index)
    {
        var rect = _table.ItemAt(section, index)!.Rect;
        return new(rect.GetInsetFromParentEdge(Edge.Left), rect.GetInsetFromParentEdge(Edge.Top), rect.Width, rect.Height);
    }

    /// <summary>Returns the distance from the upper edge of the view.</summary>
    private float TopOf(SceneObject row) => row.Rect.GetInsetFromParentEdge(Edge.Top) + _table.Content.GetInsetFromParentEdge(Edge.Top);

    private static int Count(SceneObject at) => 1 + at.Children.Sum(Count);

    private sealed class Source : ITableDataSource
    {
        private readonly ObjectPool _rows;

        public int[] Sections { get; set; } = [];
        public float HeaderHeight { get; set; }
        public float FooterHeight { get; set; }
        public Func<int, int, Vector2> SizeOf { get; set; } = (_, _) => new(300, 40);
        public int RowsOut { get; private set; }
        public HashSet<int> RequestedHeaders { get; } = [];

        public Source(SceneObject row) => _rows = new ObjectPool(row, 0, row.Parent!);

        public int NumberOfSections(TableRect table) => Sections.Length;
        public int NumberOfItems(TableRect table, int section) => Sections[section];
        public Vector2 SizeForItem(TableRect table, int section, int index) => SizeOf(section, index);
        public Vector2 SizeForHeader(TableRect table, int section) => new(300, HeaderHeight);
        public Vector2 SizeForFooter(TableRect table, int section) => new(300, FooterHeight);

        public SceneObject? HeaderItem(TableRect table, int section)
        {
            RequestedHeaders.Add(section);
            return HeaderHeight > 0 ? _rows.SpawnObject() : null;
        }

        public SceneObject? FooterItem(TableRect table, int section) => FooterHeight > 0 ? _rows.SpawnObject() : null;
        public void RecycleHeader(TableRect table, int section, SceneObject obj) => _rows.PoolObject(obj);
        public void RecycleFooter(TableRect table, int section, SceneObject obj) => _rows.PoolObject(obj);

        public SceneObject? Item(TableRect table, int section, int index)
        {
            RowsOut++;
            return _rows.SpawnObject();
        }

        public void RecycleItem(TableRect table, int section, int index, SceneObject obj)
        {
            RowsOut--;
            _rows.PoolObject(obj);
        }
    }
}
