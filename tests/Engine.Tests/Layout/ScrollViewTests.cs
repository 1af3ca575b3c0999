using System.Numerics;

namespace Vantorial.Engine.Tests.Layout;

public sealed class ScrollViewTests : IDisposable
{
    private readonly Page _page = new();

    private World World => _page.World;

    [Theory]
    [InlineData(1, 0)]
    [InlineData(0.25f, 600)]
    [InlineData(0, 800)]
    public void The_scroll_position_can_be_set_before_the_first_frame(float position, float hiddenAbove)
    {
        var list = List(rows: 10);
        list.VerticalNormalizedPosition = position;
        Assert.Equal(position, list.VerticalNormalizedPosition, 0.0001f);
        World.Run(3);
        Assert.Equal(position, list.VerticalNormalizedPosition, 0.0001f);
        Assert.Equal(hiddenAbove, HiddenAbove(list), 0.01f);
    }

    [Fact]
    public void Content_follows_the_drag_and_continues_with_inertia()
    {
        var list = List(rows: 50);
        var positions = new List<float>();
        list.PositionChanged += position => positions.Add(position.Y);
        World.Run(2);
        Assert.Empty(positions);

        var at = World.Pointer.PlaceOf(list.Object);
        World.Press(at);
        for (var i = 1; i <= 10; i++) World.MoveTo(at + new Vector2(0, i * 20));
        // The finger moved 200 pixels, which are 100 units. The first 20 pixels started the drag.
        Assert.Equal(90, HiddenAbove(list), 0.01f);
        World.Release(at + new Vector2(0, 200));
        Assert.InRange(list.Velocity.Y, 300, 600);
        World.Run(600);
        Assert.InRange(HiddenAbove(list), 150, 500);
        Assert.Equal(Vector2.Zero, list.Velocity);
        Assert.Equal(positions.OrderDescending(), positions);
        var notifications = positions.Count;
        World.Run(10);
        Assert.Equal(notifications, positions.Count);
    }

    /// <summary>A finger can't aim at what moves, as a mouse can.</summary>
    [Theory]
    [InlineData(true, 50, 20, 0)]
    [InlineData(true, 50, 200, 1)]
    [InlineData(false, 50, 20, 1)]
    // Three rows have reached their end by then.
    [InlineData(true, 3, 20, 1)]
    public void A_finger_that_stops_gliding_content_presses_nothing(bool isFinger, int rows, int framesLater, int clicks)
    {
        var list = List(rows);
        list.Limit = ScrollLimit.Hard;
        var at = World.Pointer.PlaceOf(list.Object);
        World.Drag(at, at + new Vector2(0, 200));
        World.Run(framesLater);
        // Rows can scroll themselves.
        foreach (var row in list.Content.Object.Children)
            row.Add(new ScrollView { Content = _page.Add(row, 300, 100).Rect, Horizontal = true, Vertical = false });
        World.Pointer.Push(new InputEvent.PointerDown(at, isFinger));
        World.Run(5);
        World.Release(at);
        Assert.Equal(Vector2.Zero, list.Velocity);
        Assert.Equal(clicks, list.Object.GetAllBelow<Row>().Sum(static row => row.Clicks));
    }

    [Theory]
    [InlineData(ScrollLimit.Elastic, -200, -20)]
    [InlineData(ScrollLimit.Hard, 0, 0)]
    [InlineData(ScrollLimit.None, -246, -244)]
    public void The_limit_determines_the_behaviour_beyond_the_end(ScrollLimit limit, float from, float to)
    {
        var list = List(rows: 10);
        list.Limit = limit;
        list.Inertia = false;
        World.Run();
        var at = World.Pointer.PlaceOf(list.Object);
        World.Press(at);
        World.MoveTo(at - new Vector2(0, 10));
        World.MoveTo(at - new Vector2(0, 500));
        Assert.InRange(HiddenAbove(list), from, to);
        World.Release(at - new Vector2(0, 500));
        World.Run(120);
        Assert.Equal(limit == ScrollLimit.None ? -245 : 0, HiddenAbove(list), 0.01f);
    }

    [Fact]
    public void Content_that_fits_keeps_the_position_that_was_set()
    {
        var list = List(rows: 2);
        World.Run(2);
        Assert.Equal(1, list.VerticalNormalizedPosition);
        list.VerticalNormalizedPosition = 0.3f;
        World.Run(5);
        Assert.Equal(0.3f, list.VerticalNormalizedPosition);
        Assert.Equal(0, HiddenAbove(list));

        list.Rect.SetSize(Axis.Vertical, 300);
        World.Run(120);
        Assert.Equal(0, HiddenAbove(list), 0.01f);
    }

    [Fact]
    public void Rows_inserted_above_during_a_drag_do_not_move_the_visible_content()
    {
        var list = List(rows: 10);
        World.Run();
        var at = World.Pointer.PlaceOf(list.Object);
        World.Press(at);
        World.MoveTo(at + new Vector2(0, 10));
        World.MoveTo(at + new Vector2(0, 50));
        var previous = HiddenAbove(list);
        list.Content.AnchoredPosition += new Vector2(0, 100);
        World.MoveTo(at + new Vector2(0, 52));
        Assert.Equal(previous + 101, HiddenAbove(list), 0.01f);
        Assert.InRange(list.Velocity.Y, 0, 400);
    }

    [Fact]
    public void Horizontal_drags_go_to_the_pager_and_vertical_ones_to_its_lists()
    {
        var pages = _page.Add(200, 200);
        var strip = _page.Add(pages, 600, 200, "strip");
        strip.Rect.SetInset(Edge.Left, 0, 600);
        var pager = pages.Add(new ScrollView { Content = strip.Rect, Horizontal = true, Vertical = false });
        var list = List(rows: 10);
        list.Object.SetParent(strip);
        list.Rect.SetInset(Edge.Left, 0, 200);
        World.Run();
        var at = World.Pointer.PlaceOf(pages);

        World.Drag(at, at - new Vector2(100, 20));
        Assert.True(pager.HorizontalNormalizedPosition > 0.05f);
        Assert.Equal(0, HiddenAbove(list));

        var paged = pager.HorizontalNormalizedPosition = 0;
        World.Drag(at, at + new Vector2(20, 100));
        Assert.Equal(paged, pager.HorizontalNormalizedPosition);
        Assert.True(HiddenAbove(list) > 30);
    }

    [Fact]
    public void The_wheel_stops_at_the_end_and_hidden_rows_cannot_be_touched()
    {
        var list = List(rows: 4);
        var third = list.Content.Object.Children[2];
        World.Run();
        Assert.NotSame(third, World.Pointer.Find(World.Pointer.PlaceOf(third)));
        for (var i = 0; i < 20; i++) World.Pointer.Push(new InputEvent.Wheel(World.Pointer.PlaceOf(list.Object), new(0, -1)));
        World.Run();
        Assert.Equal(200, HiddenAbove(list), 0.01f);
        Assert.Same(third, World.Pointer.Find(World.Pointer.PlaceOf(third)));
    }

    public void Dispose() => _page.Dispose();

    private static float HiddenAbove(ScrollView list) => list.Content.Rect.AnchoredPosition.Y;

    /// <summary>Creates a view 200 units high, with rows of 100 units each.</summary>
    private ScrollView List(int rows)
    {
        var view = _page.Add(200, 200);
        var content = _page.Add(view, 200, 0, "content");
        content.Rect.Pivot = new(0.5f, 1);
        content.Rect.SetInset(Edge.Top, 0, 0);
        content.Add<VerticalGroup>();
        content.Add(new ContentFitter { Height = ContentFit.Preferred });
        for (var i = 0; i < rows; i++) _page.Add(content, 200, 100, $"row {i}").Add<Row>();
        return view.Add(new ScrollView { Content = content.Rect });
    }

    private sealed class Row : Component, ITouchTarget, IPointerClick
    {
        public bool Touchable => true;
        public int Clicks { get; private set; }

        public void OnPointerClick(PointerEvent pointer) => Clicks++;
    }
}
