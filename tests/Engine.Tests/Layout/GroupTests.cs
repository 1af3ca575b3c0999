using System.Numerics;

namespace Vantorial.Engine.Tests.Layout;

public sealed class GroupTests : IDisposable
{
    private readonly Page _page = new();

    [Theory]
    [InlineData(LayoutAlign.UpperLeft, 4, "10 20 40 30|54 20 60 50")]
    [InlineData(LayoutAlign.LowerRight, 4, "86 60 40 30|130 40 60 50")]
    [InlineData(LayoutAlign.Middle, -20, "60 40 40 30|80 30 60 50")]
    public void A_horizontal_group_aligns_children_of_fixed_size(LayoutAlign align, float spacing, string places)
    {
        var row = _page.Add(200, 100);
        row.Add(new HorizontalGroup { Padding = new(10, 20, 10, 10), Spacing = spacing, Align = align });
        _page.Add(row, 40, 30);
        _page.Add(row, 60, 50);
        _page.Step();
        Assert.Equal(places, Places(row));
    }

    [Theory]
    [InlineData(300, "0 0 60 20|60 0 240 20")]   // the flexible child gets the remaining space
    [InlineData(120, "0 0 60 20|60 0 60 20")]    // both have their preferred size
    [InlineData(90, "0 0 40 20|40 0 50 20")]     // both shrink halfway to their minimum
    [InlineData(10, "0 0 20 20|20 0 40 20")]     // no child gets smaller than its minimum
    public void Children_share_the_space_according_to_their_sizes(float width, string places)
    {
        var row = _page.Add(width, 20);
        row.Add(new HorizontalGroup { ExpandHeight = true });
        _page.Add(row, 1, 1).Add(new LayoutElement { MinWidth = 20, PreferredWidth = 60 });
        _page.Add(row, 1, 1).Add(new LayoutElement { MinWidth = 40, PreferredWidth = 60, FlexibleWidth = 1 });
        _page.Step();
        Assert.Equal(places, Places(row));
    }

    [Theory]
    [InlineData(SizeSource.Elements, null, "0 0 120 10|120 0 30 10")]
    [InlineData(SizeSource.Own, null, "0 0 40 10|40 0 30 10")]
    [InlineData(SizeSource.Own, 70, "0 0 70 10|70 0 30 10")]
    [InlineData(SizeSource.Rest, null, "0 0 270 10|270 0 30 10")]
    public void A_child_gets_its_fixed_size_or_its_text_size_or_the_remaining_space(SizeSource source, int? fixedSize, string places)
    {
        var row = _page.Add(300, 10);
        row.Add<HorizontalGroup>();
        var text = _page.Add(row, 40, 10);
        text.Rect.WidthSource = source;
        text.Add<WrappedWords>().Letters = 12;
        if (fixedSize is { } width) text.Add(new LayoutElement { PreferredWidth = width });
        _page.Add(row, 30, 10);
        _page.Step();
        Assert.Equal(places, Places(row));
    }

    [Fact]
    public void A_list_resizes_with_its_rows_within_one_frame()
    {
        var list = _page.Add(200, 0);
        list.Rect.Pivot = new(0.5f, 1);
        list.Add(new VerticalGroup { Spacing = 2, ExpandWidth = true });
        list.Add(new ContentFitter { Height = ContentFit.Preferred });
        for (var i = 0; i < 2; i++)
        {
            var row = _page.Add(list, 0, 0);
            row.Add(new HorizontalGroup { Padding = new(5, 5, 5, 5) });
            _page.Add(row, 30, 10 + 20 * i);
        }
        _page.Step();
        Assert.Equal("0 0 200 20|0 22 200 40", Places(list));
        Assert.Equal(62, list.Rect.Height);

        list.Children[1].Children[0].Rect.SetSize(Axis.Vertical, 100);
        list.Children[0].Active = false;
        _page.Step();
        Assert.Equal("0 0 200 110", Places(list));
        Assert.Equal(110, list.Rect.Height);
    }

    [Fact]
    public void Inactive_destroyed_and_ignored_children_take_no_space()
    {
        var row = _page.Add(200, 10);
        row.Add(new HorizontalGroup { Reverse = true });
        _page.Add(row, 10, 10).Active = false;
        _page.Add(row, 20, 10).Destroy();
        _page.Add(row, 30, 10).Add(new LayoutElement { Ignore = true });
        var shrunk = _page.Add(row, 40, 10);
        shrunk.Rect.LocalScale = Vector3.Zero;
        _page.Add(row, 50, 10);
        row.Rect.AnchoredPosition = new(5000, 5000);
        _page.Step();
        Assert.Equal("50 0 40 10", Page.Place(shrunk));
    }

    [Theory]
    [InlineData(0, 0, false, "0 0|25 0|50 0|0 15|25 15")]
    [InlineData(2, 0, false, "0 0|25 0|0 15|25 15|0 30")]
    [InlineData(0, 2, false, "0 0|25 0|50 0|0 15|25 15")]
    [InlineData(0, 2, true, "0 0|0 15|25 0|25 15|50 0")]
    [InlineData(0, 0, true, "0 0|0 15|0 30|25 0|25 15")]
    public void A_grid_wraps_at_its_edge_or_at_the_given_count(int columns, int rows, bool fillColumns, string corners)
    {
        var grid = _page.Add(70, 40);
        grid.Add(new GridGroup { CellSize = new(20, 10), Spacing = new(5, 5), Columns = columns, Rows = rows, FillColumns = fillColumns });
        for (var i = 0; i < 5; i++) _page.Add(grid, 1, 1);
        _page.Step();
        Assert.Equal(corners, string.Join('|', grid.Children.Select(cell => Page.Place(cell).Replace(" 20 10", ""))));
    }

    [Fact]
    public void A_row_can_be_measured_before_it_is_shown()
    {
        var template = _page.Add(100, 0);
        template.Active = false;
        var row = _page.Add(template, 100, 0);
        row.Add(new VerticalGroup { Padding = new(0, 3, 4, 0) });
        row.Add(new ContentFitter { Height = ContentFit.Preferred });
        var text = _page.Add(row, 0, 0);
        text.Add<WrappedWords>().Letters = 25;

        _page.World.Layout.Rebuild(row.Rect);
        Assert.Equal(100, row.Rect.Width);
        Assert.Equal(37, row.Rect.Height);

        text.Get<WrappedWords>()!.Letters = 35;
        Assert.Equal(47, _page.World.Layout.GetSize(row.Rect, LayoutSize.Preferred, Axis.Vertical, 0, out var decider));
        Assert.IsType<VerticalGroup>(decider);
    }

    [Fact]
    public void The_element_with_the_highest_priority_determines_the_size()
    {
        var box = _page.Add(7, 7);
        box.Add(new LayoutElement { PreferredWidth = 90, Priority = 1 });
        box.Add(new LayoutElement { PreferredWidth = 10, Priority = 2 });
        var winner = box.Add(new LayoutElement { PreferredWidth = 30, Priority = 2 });
        box.Add(new LayoutElement { MinWidth = 40, Priority = 3 });
        box.Add(new LayoutElement { PreferredWidth = 500, Priority = 4, Enabled = false });

        var layout = _page.World.Layout;
        Assert.Equal(30, layout.GetSize(box.Rect, LayoutSize.Preferred, Axis.Horizontal, 5, out var decider));
        Assert.Same(winner, decider);
        Assert.Equal(40, layout.GetPreferredSize(box.Rect, Axis.Horizontal));
        Assert.Equal(5, layout.GetSize(box.Rect, LayoutSize.Preferred, Axis.Vertical, 5, out decider));
        Assert.Null(decider);
    }

    [Theory]
    [InlineData(AspectMode.FitInParent, 2, "0 100 400 200")]
    [InlineData(AspectMode.EnvelopeParent, 2, "-200 0 800 400")]
    [InlineData(AspectMode.WidthControlsHeight, 1.5f, "50 100 300 200")]
    [InlineData(AspectMode.HeightControlsWidth, 0.5f, "100 0 200 400")]
    public void An_aspect_fitter_keeps_the_aspect_ratio(AspectMode mode, float ratio, string place)
    {
        var picture = _page.Add(_page.Add(400, 400), 300, mode == AspectMode.HeightControlsWidth ? 400 : 10);
        picture.Add(new AspectFitter { AspectMode = mode, AspectRatio = ratio });
        Assert.Equal(place, Page.Place(picture));
    }

    [Fact]
    public void An_unstable_layout_is_logged_and_stopped()
    {
        var warned = new List<string>();
        _page.World.Log.Written += (_, text) => warned.Add(text);
        var row = _page.Add(100, 10);
        row.Name = "quarrel";
        row.Add<HorizontalGroup>();
        _page.Add(row, 10, 10).Add<Restless>();
        _page.Step();
        _page.Step();
        Assert.Contains("quarrel", Assert.Single(warned));
    }

    [Fact]
    public void Components_that_disagree_about_a_size_are_logged_once()
    {
        var logged = new List<string>();
        _page.World.Log.Written += (_, text) => logged.Add(text);
        var picture = _page.Add(_page.Top, 100, 100, "quarrel");
        picture.Add(new AspectFitter { AspectMode = AspectMode.WidthControlsHeight, AspectRatio = 1 });
        picture.Add(new AspectFitter { AspectMode = AspectMode.HeightControlsWidth, AspectRatio = 2 });
        picture.Rect.SetSize(Axis.Horizontal, 50);
        Assert.Contains("quarrel", Assert.Single(logged));
    }

    [Fact]
    public void An_unchanged_page_is_not_laid_out_again()
    {
        var list = _page.Add(200, 100);
        list.Add<VerticalGroup>();
        var counter = _page.Add(list, 10, 10).Add<WrappedWords>();
        _page.Step();
        var measured = counter.Measured;
        for (var i = 0; i < 3; i++)
        {
            list.Rect.AnchoredPosition += Vector2.One;
            _page.Step();
        }
        Assert.Equal(measured, counter.Measured);
    }

    /// <summary>Compares incremental layouts with a full layout after random changes.</summary>
    [Fact]
    public void Incremental_layouts_match_a_full_layout()
    {
        for (var seed = 0; seed < 300; seed++)
        {
            var chance = new Random(seed);
            var root = _page.Add(300, 300);
            var all = new List<SceneObject> { root };
            while (all.Count < 12) all.Add(Grow(chance, all[chance.Next(all.Count)]));
            _page.Step();
            for (var change = 0; change < 5; change++)
            {
                Change(chance, all[1 + chance.Next(all.Count - 1)], all);
                _page.Step();
                var places = string.Join('\n', all.Skip(1).Select(Page.Place));
                _page.World.Layout.Rebuild(root.Rect);
                Assert.True(places == string.Join('\n', all.Skip(1).Select(Page.Place)), $"seed {seed}, change {change}");
            }
            root.Destroy();
        }
    }

    public void Dispose() => _page.Dispose();

    private static string Places(SceneObject group) =>
        string.Join('|', group.Children.Where(child => child.Active).Select(Page.Place));

    private SceneObject Grow(Random chance, SceneObject parent)
    {
        var created = _page.Add(parent, chance.Next(50), chance.Next(50));
        switch (chance.Next(6))
        {
            case 0:
                created.Add(new HorizontalGroup { Spacing = chance.Next(5), ExpandWidth = chance.Next(2) == 0, ControlHeight = chance.Next(2) == 0 });
                break;
            case 1: created.Add(new VerticalGroup { Align = LayoutAlign.Middle, ControlWidth = chance.Next(2) == 0 }); break;
            case 2: created.Add(new GridGroup { CellSize = new(10, 10) }); break;
            case 3: created.Add<WrappedWords>().Letters = chance.Next(30); break;
            case 4: created.Rect.Fill(); break;
        }
        if (chance.Next(3) == 0) created.Add(new ContentFitter { Height = ContentFit.Preferred });
        return created;
    }

    private static void Change(Random chance, SceneObject one, List<SceneObject> all)
    {
        switch (chance.Next(6))
        {
            case 0: one.Active = !one.Active; break;
            case 1: one.Rect.SetSize(Axis.Horizontal, chance.Next(60)); break;
            case 2: one.SiblingIndex = 0; break;
            case 3: one.GetOrAdd<LayoutElement>().PreferredHeight = chance.Next(60); break;
            case 4: if (one.Get<LineGroup>() is { } line) line.Enabled = !line.Enabled; break;
            case 5:
                var parent = all[chance.Next(all.Count)];
                for (var at = parent; at is not null; at = at.Parent)
                    if (at == one) return;
                one.SetParent(parent);
                break;
        }
    }

    /// <summary>Simulates a text with letters of 10 × 10 units.</summary>
    private sealed class WrappedWords : Component, ILayoutElement
    {
        private int _letters;

        public int Measured { get; private set; }

        public int Letters
        {
            get => _letters;
            set
            {
                _letters = value;
                this.TouchLayout();
            }
        }

        public void Measure(Axis axis) => Measured++;

        public float PreferredSize(Axis axis) =>
            axis == Axis.Horizontal ? _letters * 10 : MathF.Ceiling(_letters * 10 / Math.Max(10, Rect.Width)) * 10;
    }

    private sealed class Restless : Component, ILayoutElement
    {
        public float PreferredSize(Axis axis) => 10 + Random.Shared.Next(50);
        public void Measure(Axis axis) => this.TouchLayout();
    }
}
