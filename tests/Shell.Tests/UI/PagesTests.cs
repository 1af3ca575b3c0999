using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class PagesTests : PageTest
{
    [Theory]
    [InlineData(-40, 30, 2)]
    [InlineData(-170, 3, 3)]
    [InlineData(-900, 4, 3)]
    [InlineData(170, 40, 1)]
    [InlineData(-60, 2, 3)]
    public void A_swipe_turns_one_page_at_most(float distance, int frames, int expected)
    {
        var pager = Pager(6);
        pager.GoToPage(2, snap: true);
        var at = MiddleOf(pager);
        World.Drag(at, at + new Vector2(distance * World.Screen.Scale, 2), frames);
        World.Run(60);
        Assert.Equal(expected, pager.Page);
        Assert.Equal(expected, pager.PagingIndicator!.SelectedPage);
        Assert.Equal(0,
            pager.ScrollContents.Object.Children[expected].Rect.GetInsetFromParentEdge(Edge.Left) + pager.ScrollContents.GetInsetFromParentEdge(Edge.Left), 1);
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    [InlineData(240)]
    public void A_swipe_turns_the_page_at_all_frame_rates(int rate)
    {
        var pager = Pager(6);
        pager.GoToPage(2, snap: true);
        var at = MiddleOf(pager);
        World.Pointer.Push(new InputEvent.PointerDown(at));
        const double Swipe = 0.2, Rest = 0.04;
        for (var time = 0d; time < Swipe + Rest; time += 1d / rate)
        {
            World.Pointer.Push(new InputEvent.PointerMoved(at - new Vector2((float)Math.Min(time / Swipe, 1) * 100 * World.Screen.Scale, 0)));
            Frames(1, 1d / rate);
        }
        World.Pointer.Push(new InputEvent.PointerUp(at - new Vector2(100 * World.Screen.Scale, 0)));
        Frames(rate, 1d / rate);
        Assert.Equal(3, pager.Page);
    }

    [Theory]
    [InlineData(2, 0, 1)]
    [InlineData(10, 4, 4)]
    public void With_fewer_pages_a_shorter_swipe_turns_the_page(int pages, int from, int expected)
    {
        var pager = Pager(pages);
        pager.GoToPage(from, snap: true);
        var at = MiddleOf(pager);
        World.Press(at);
        World.MoveTo(at - new Vector2(10 * World.Screen.Scale, 0));
        World.MoveTo(at - new Vector2(110 * World.Screen.Scale, 0));
        // The finger pauses before it is lifted, so only the distance counts.
        World.Run(60);
        World.Release(at - new Vector2(110 * World.Screen.Scale, 0));
        World.Run(60);
        Assert.Equal(expected, pager.Page);
    }

    [Fact]
    public void The_wheel_turns_a_page_unless_a_surrounding_list_can_scroll()
    {
        var pager = Pager(6);
        for (var i = 0; i < 9; i++)
        {
            World.Pointer.Push(new InputEvent.Wheel(MiddleOf(pager), new(0, -3)));
            World.Run();
            Assert.InRange(pager.GetContentPosition(), 0, 1);
        }
        World.Run(60);
        Assert.Equal(1, pager.Page);

        var content = Place("content", 0, 0, 320, 2000);
        var list = Page.Add(new ScrollView { Content = content.Rect });
        pager.Object.SetParent(content);
        World.Pointer.Push(new InputEvent.Wheel(MiddleOf(pager), new(0, -3)));
        World.Run(60);
        Assert.Equal(1, pager.Page);
        Assert.True(list.VerticalNormalizedPosition < 1);
        // Some events of a trackpad point to the side while the list is scrolled.
        World.Pointer.Push(new InputEvent.Wheel(MiddleOf(pager), new(0.1f, 0)));
        World.Run(60);
        Assert.Equal(1, pager.Page);
    }

    [Fact]
    public void A_wheel_that_goes_on_turning_turns_one_page_after_the_other()
    {
        var pager = Pager(6);
        for (var i = 0; i < 120; i++)
        {
            World.Pointer.Push(new InputEvent.Wheel(MiddleOf(pager), new(0, -1)));
            World.Run();
        }
        World.Run(60);
        Assert.InRange(pager.Page, 2, 4);
    }

    /// <summary>
    /// Two fingers never move exactly along one axis, least of all at first. The system goes on scrolling for a while after them.
    /// </summary>
    [Theory]
    [InlineData(2, 0.4f, 3)]
    [InlineData(0.2f, 0.04f, 3)]
    [InlineData(-2, 0.4f, 1)]
    [InlineData(0.4f, 2, 1)]
    [InlineData(-0.4f, -2, 3)]
    public void Each_swipe_on_a_trackpad_turns_one_page_in_its_main_direction(float x, float y, int expected)
    {
        var pager = Pager(6);
        pager.GoToPage(2, snap: true);
        World.Run();
        Swipe();
        Assert.Equal(expected, pager.Page);
        Swipe();
        Assert.Equal(2 * expected - 2, pager.Page);

        void Swipe()
        {
            World.Pointer.Push(new InputEvent.Wheel(MiddleOf(pager), new Vector2(y, x) * 0.05f));
            World.Run();
            for (var i = 0; i < 60; i++)
            {
                World.Pointer.Push(new InputEvent.Wheel(MiddleOf(pager), new Vector2(x, y) * MathF.Pow(0.96f, i)));
                World.Run();
            }
        }
    }

    /// <summary>Some systems go on scrolling until the fingers touch the trackpad again.</summary>
    [Theory]
    [InlineData(24, 0.96f)]
    [InlineData(24, 0)]
    [InlineData(30, 0.96f)]
    public void Swipes_on_a_trackpad_turn_a_page_each_though_it_still_glides(int frames, float inertia)
    {
        var pager = Pager(6);
        for (var i = 0; i < 3 * frames; i++)
        {
            var frame = i % frames;
            ScrollInOneFrame(pager, frame < 6 ? 0.5f * (frame + 1) : frame < frames - 3 ? 3 * MathF.Pow(inertia, frame - 5) : 0);
        }
        World.Run(60);
        Assert.Equal(3, pager.Page);
    }

    [Fact]
    public void A_slow_push_on_a_trackpad_turns_one_page()
    {
        var pager = Pager(6);
        for (var i = 1; i < 90; i++) ScrollInOneFrame(pager, 0.2f * i * MathF.Exp(-i / 24f));
        World.Run(60);
        Assert.Equal(1, pager.Page);
    }

    /// <summary>The last events of a swipe are small and rare.</summary>
    [Fact]
    public void The_end_of_a_swipe_on_a_trackpad_turns_no_further_page()
    {
        var pager = Pager(6);
        ScrollInOneFrame(pager, 2);
        for (var i = 0; i < 10; i++)
        {
            World.Run(7);
            ScrollInOneFrame(pager, 0.1f);
        }
        World.Run(60);
        Assert.Equal(1, pager.Page);
    }

    /// <summary>With fewer frames, each one gets several events. The first of them can be weaker than the inertia of the last swipe.</summary>
    [Fact]
    public void A_swipe_on_a_trackpad_turns_the_page_if_it_gets_strong_within_a_frame()
    {
        var pager = Pager(6);
        for (var i = 0; i < 60; i++) ScrollInOneFrame(pager, 2 * MathF.Pow(0.96f, i));
        ScrollInOneFrame(pager, 0.1f, 3);
        ScrollInOneFrame(pager, 2.9f, 2.8f);
        World.Run(60);
        Assert.Equal(2, pager.Page);
    }

    [Fact]
    public void A_drag_up_or_down_does_not_turn_the_page()
    {
        var pager = Pager(3);
        var at = MiddleOf(pager);
        World.Drag(at, at + new Vector2(-60, 300));
        World.Run(30);
        Assert.Equal(0, pager.Page);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Removing_the_last_pages_shows_the_previous_one(bool held)
    {
        var pager = Pager(6);
        pager.GoToPage(5, snap: true);
        var at = MiddleOf(pager);
        if (held)
        {
            World.Press(at);
            World.MoveTo(at - new Vector2(50, 0));
        }
        foreach (var page in pager.ScrollContents.Object.Children.Skip(2).ToList()) page.Destroy();
        pager.ScrollContents.SetInsetAndSize(pager.ScrollContents.GetInsetFromParentEdge(Edge.Left), 0, 600, 200);
        World.Run(3);
        if (held) World.Release(at - new Vector2(50, 0));
        World.Run(60);
        Assert.Equal((1, -300), (pager.Page, pager.ScrollContents.GetInsetFromParentEdge(Edge.Left)));
        Assert.Empty(Lines);
    }

    [Theory]
    [InlineData(1, "0")]
    [InlineData(2, "0 1 0 1 0")]
    [InlineData(3, "1 2 0 1 2")]
    [InlineData(5, "3 4 0 1 2 3 4")]
    public void A_carousel_repeats_its_ends(int count, string pages)
    {
        var (carousel, source) = Carousel(count);
        Assert.Equal(pages, string.Join(' ', carousel.ScrollContents.Object.Children.Select(page => page.Name)));
        for (var i = 0; i < count; i++)
        {
            carousel.GoToActualIndex(i);
            Assert.Equal(i, carousel.ActualIndexFromPage);
        }
        GC.KeepAlive(source);
    }

    [Fact]
    public void A_carousel_that_is_filled_twice_in_a_frame_shows_its_first_page()
    {
        var (carousel, source) = Carousel(3);
        carousel.ReloadSubviews();
        carousel.ReloadSubviews();
        Assert.Equal((5, 0), (carousel.PageCount, carousel.ActualIndexFromPage));
        World.Run(3);
        Assert.Equal("0", carousel.ScrollContents.Object.Children[carousel.Page].Name);
        GC.KeepAlive(source);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void A_carousel_wraps_around(int count)
    {
        var (carousel, source) = Carousel(count);
        var pages = new List<int>();
        carousel.PagingIndicator!.Observers += (_, page) => pages.Add(page);
        for (var i = 1; i <= 2 * count; i++)
        {
            var at = MiddleOf(carousel);
            World.Drag(at, at + new Vector2(-170 * World.Screen.Scale, 0), 6);
            World.Run(50);
            Assert.Equal(i % count, carousel.ActualIndexFromPage);
            Assert.InRange(carousel.ScrollContents.Object.Children.Count(page => page.Active), 1, 2);
        }
        // The dots don't include the repeated pages.
        Assert.Equal(Enumerable.Range(1, 2 * count).Select(i => i % count), pages);
        GC.KeepAlive(source);
    }

    /// <summary>A trackpad sends several events per frame.</summary>
    [Fact]
    public void A_trackpad_turns_a_carousel_beyond_its_first_page()
    {
        var (carousel, source) = Carousel(4);
        var pages = new List<int>();
        carousel.PagingIndicator!.Observers += (_, page) => pages.Add(page);
        for (var i = 0; i < 8; i++)
        {
            for (var j = 0; j < 2; j++) World.Pointer.Push(new InputEvent.Wheel(MiddleOf(carousel), new(-1, 0)));
            World.Run(50);
        }
        Assert.Equal([3, 2, 1, 0, 3, 2, 1, 0], pages);
        GC.KeepAlive(source);
    }

    [Fact]
    public void A_carousel_turns_automatically_while_it_is_not_touched()
    {
        var (carousel, source) = Carousel(3);
        World.Run(290);
        Assert.Equal(0, carousel.ActualIndexFromPage);
        World.Run(60);
        Assert.Equal(1, carousel.ActualIndexFromPage);
        // The timer restarts after the wheel was turned.
        World.Run(240);
        World.Pointer.Push(new InputEvent.Wheel(MiddleOf(carousel), new(0, -1)));
        World.Run(240);
        Assert.Equal(2, carousel.ActualIndexFromPage);
        World.Press(MiddleOf(carousel));
        World.Run(400);
        Assert.Equal(2, carousel.ActualIndexFromPage);
        World.Release(MiddleOf(carousel));
        World.Run(350);
        Assert.Equal(0, carousel.ActualIndexFromPage);
        carousel.ReloadSubviews();
        Assert.Equal(5, source.Returned);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    public void A_carousel_that_turns_automatically_is_never_empty(int count)
    {
        var (carousel, source) = Carousel(count);
        for (var frame = 0; frame < 1500; frame++)
        {
            World.Run();
            Assert.True(carousel.ScrollContents.Object.Children[(int)MathF.Round(carousel.GetContentPosition())].Active, $"frame {frame}");
        }
        GC.KeepAlive(source);
    }

    [Fact]
    public void Dots_follow_the_pages_and_notify_observers()
    {
        var pages = new List<int>();
        var dots = Place("dots", 0, 0, 100, 10).Add<PagingIndicator>();
        dots.Observers += (_, page) => pages.Add(page);
        dots.PageCount = 3;
        dots.SelectedPage = 7;
        dots.SelectedPage = 7;
        Assert.Equal(["Page00", "Page01", "Page02"], dots.Object.Children.Select(dot => dot.Name));
        Assert.Equal([128 / 255f, 128 / 255f, 1], dots.Object.Children.Select(dot => dot.Need<Image>().Color.A));
        dots.PageCount = 1;
        dots.PageCount = 2;
        World.Run();
        Assert.Equal(2, dots.Object.Children.Count);
        dots.PageCount = 0;
        Assert.Equal([0, 2, 0, 0], pages);
    }

    [Fact]
    public void An_endless_strip_has_items_at_any_position_and_recycles_hidden_ones()
    {
        var parent = Place("window", 0, 0, 320, 800);
        var strip = Place("strip", 0, -500, 320, 10, parent).Add<CircularLayoutView>();
        var source = new Strip(100, 50, 150);
        strip.Source = source;
        strip.Setup();
        strip.StartCircularLayout();
        var tops = strip.Object.Children.Select(piece => piece.Rect.GetInsetFromParentEdge(Edge.Top)).Order().ToList();
        Assert.Equal((400, 1350), (tops[0], tops[^1]));

        for (var i = 0; i < 200; i++)
        {
            strip.Rect.AnchoredPosition += new Vector2(0, i < 100 ? -37 : 61);
            World.Run();
            var top = -strip.Rect.GetInsetFromParentEdge(Edge.Top);
            var pieces = strip.Object.Children.Select(piece => (From: piece.Rect.GetInsetFromParentEdge(Edge.Top), piece.Rect.Height)).Order().ToList();
            Assert.True(pieces[0].From <= top && pieces[^1].From + pieces[^1].Height >= top + 800);
            Assert.All(pieces.Zip(pieces.Skip(1)), pair => Assert.Equal(pair.First.From + pair.First.Height, pair.Second.From));
            Assert.InRange(pieces.Count, 8, 14);
        }
    }

    [Fact]
    public void Setting_up_an_endless_strip_again_replaces_its_items()
    {
        var strip = Place("strip", 0, 0, 320, 10, Place("window", 0, 0, 320, 800)).Add<CircularLayoutView>();
        var source = new Strip(100, 50, 150);
        strip.Source = source;
        strip.Setup();
        strip.StartCircularLayout();
        source.Heights = [250];
        strip.Setup();
        Assert.Equal([-250, 0, 250, 500, 750], strip.Object.Children.Select(piece => piece.Rect.GetInsetFromParentEdge(Edge.Top)).Order());
    }

    [Fact]
    public void The_pieces_of_a_background_repeat_and_their_copies_are_used_again()
    {
        var strip = Place("strip", 0, 0, 400, 90, Place("window", 0, 0, 320, 90));
        strip.Add<CircularLayoutView>().Vertical = false;
        var clouds = strip.Add<ActivityMapBackgroundElement>();
        clouds.Pieces = [Place("near", 0, 0, 240, 90, strip).Rect, Place("far", 0, 0, 160, 90, strip).Rect];
        clouds.Setup(null, new LiteralTemplateSource(), clouds);
        HashSet<SceneObject> all = [.. strip.Children];
        for (var i = 0; i < 100; i++)
        {
            strip.Rect.AnchoredPosition -= new Vector2(20, 0);
            World.Run();
            var shown = strip.Children.Where(piece => piece is { Active: true, Name: not "PoolRoot" })
                .OrderBy(piece => piece.Rect.GetInsetFromParentEdge(Edge.Left)).ToList();
            Assert.True(shown[0].Rect.GetInsetFromParentEdge(Edge.Left) <= 20 * (i + 1)
                && shown[^1].Rect.GetInsetFromParentEdge(Edge.Left) + shown[^1].Rect.Width >= 20 * (i + 1) + 320);
            all.UnionWith(shown);
        }
        Assert.InRange(all.Count, 4, 10);
    }

    [Fact]
    public void A_tab_is_still_open_when_the_player_returns_to_the_screen()
    {
        var model = new MainMenuSceneModel();
        SceneManager.Instance.NavigationStack = [new(model)];
        var tabs = Tabs();
        Assert.Equal([true, false], Shown(tabs));
        World.Tap(tabs.Object.Find("Gear button")!);
        Assert.Equal([false, true], Shown(tabs));
        // The surrounding view is set up again after each response.
        tabs.Setup(null, tabs.Object.Need<LiteralTemplateSource>(), tabs);
        Assert.Equal([false, true], Shown(tabs));
        model.SaveCookies();
        tabs.Object.Destroy();
        World.Run(20);
        Assert.Equal([false, true], Shown(Tabs()));
    }

    [Fact]
    public void Several_tab_views_of_a_screen_keep_their_own_tabs()
    {
        SceneManager.Instance.NavigationStack = [new(new MainMenuSceneModel())];
        // Both use the same template, with other values.
        var (cards, filters) = ((Tabs: Tabs(), View: new FirstTab("Heroes")), (Tabs: Tabs("Owned", "All"), View: new FirstTab("Owned")));
        cards.Tabs.InitialTab = filters.Tabs.InitialTab = "{first}";
        Refresh();
        cards.Tabs.SelectTab("Gear");
        filters.Tabs.SelectTab("All");
        Refresh();
        Refresh();
        Assert.Equal(("Gear", "All"), (cards.Tabs.SelectedTab, filters.Tabs.SelectedTab));

        // The surrounding views are set up again after each response.
        void Refresh()
        {
            foreach (var (tabs, view) in new[] { cards, filters }) tabs.Setup(null, view, tabs);
        }
    }

    [Theory]
    [InlineData(0, 40)]
    [InlineData(0.5f, 20)]
    [InlineData(1, 0)]
    public void A_layer_follows_the_scrolled_content_more_slowly(float factor, float distance)
    {
        var view = Place("view", 10, 100, 300, 200);
        var scroll = view.Add(new ScrollView { Content = Place("content", 0, 0, 900, 200, view).Rect });
        var layer = Place("layer", 0, 0, 100, 200, view);
        layer.Add(new ScrollRectParallax { ScrollRect = scroll, Edge = Edge.Left, PercentFromEdge = 0.5f, ParallaxFactor = factor });
        World.Run();
        var start = layer.Rect.AnchoredPosition.X;
        scroll.Content.AnchoredPosition += new Vector2(-40, 0);
        World.Run();
        Assert.Equal(start - distance, layer.Rect.AnchoredPosition.X, 0.01f);
    }

    private void ScrollInOneFrame(Component view, params ReadOnlySpan<float> distances)
    {
        foreach (var distance in distances)
            if (distance != 0) World.Pointer.Push(new InputEvent.Wheel(MiddleOf(view), new(distance, 0)));
        World.Run();
    }

    private HorizontalPaginatedScrollRect Pager(int pages)
    {
        var view = Place("pager", 10, 100, 300, 200);
        var content = Place("content", 0, 0, 300 * pages, 200, view);
        for (var i = 0; i < pages; i++) Place($"{i}", 300 * i, 0, 300, 200, content);
        view.Add(new ScrollView { Content = content.Rect });
        var pager =
            view.Add(new HorizontalPaginatedScrollRect { PagingIndicator = Place("dots", 0, 0, 100, 10).Add(new PagingIndicator { PageCount = pages }) });
        World.Run();
        return pager;
    }

    private (CarouselView, Banners) Carousel(int count)
    {
        var view = Place("carousel", 10, 100, 300, 200);
        view.Add(new ScrollView { Content = Place("content", 0, 0, 0, 200, view).Rect });
        var carousel = view.Add(new CarouselView { PagingIndicator = Place("dots", 0, 0, 100, 10).Add<PagingIndicator>() });
        var source = new Banners(count);
        carousel.Source = source;
        carousel.ReloadSubviews();
        World.Run();
        return (carousel, source);
    }

    private TabView Tabs(string first = "Heroes", string second = "Gear")
    {
        var container = Place("tabs", 0, 0, 320, 200);
        container.Add<LiteralTemplateSource>();
        foreach (var (name, x) in new[] { (first, 0), (second, 100) })
        {
            var button = Place($"{name} button", x, 0, 100, 40, container);
            button.Add<InteractiveItem>();
            button.Add<DarkenButton>();
            button.Add(new TabButton { TabLabel = name });
            Place(name, 0, 50, 320, 100, container).Add(new TabVisibility { TabLabel = name });
        }
        var tabs = container.Add(new TabView { InitialTab = first });
        World.Run();
        return tabs;
    }

    private static bool[] Shown(TabView tabs) => [tabs.Object.Find("Heroes")!.Active, tabs.Object.Find("Gear")!.Active];

    private sealed class Banners(int count) : ICarouselDataSource
    {
        public int Returned { get; private set; }

        public int NumberOfItems(CarouselView view) => count;
        public Vector2 SizeForItem(CarouselView view, int index) => new(300, 200);
        public SceneObject Item(CarouselView view, int index) => new($"{index}", view.Object);

        public void RecycleItem(CarouselView view, int index, SceneObject obj)
        {
            Returned++;
            obj.Destroy();
        }
    }

    private sealed class Strip(params int[] heights) : ICircularLayoutDataSource
    {
        private readonly Stack<SceneObject> _idle = new();

        public int[] Heights { get; set; } = heights;

        public int NumberOfItems(CircularLayoutView view) => Heights.Length;
        public Vector2 SizeForItem(CircularLayoutView view, int index) => new(320, Heights[index]);
        public SceneObject Item(CircularLayoutView view, int index) => _idle.TryPop(out var idle) ? idle : new SceneObject("piece", view.Object);

        public void RecycleItem(CircularLayoutView view, int index, SceneObject obj)
        {
            obj.SetParent(null);
            _idle.Push(obj);
        }
    }

    private sealed class FirstTab(string label) : ITemplateSource
    {
        public string GetReplacement(string symbol, bool isString) => symbol == "{first}" ? label : symbol;
    }
}
