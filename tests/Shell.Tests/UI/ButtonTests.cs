using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.UI;

public sealed class ButtonTests : PageTest
{
    [Fact]
    public void A_second_tap_right_after_the_first_is_ignored()
    {
        var taps = 0;
        var button = Button("Play (1)!");
        Analytics.Instance.AddScene("Title", "", updateNavigationHistory: true);
        button.Setup(_ => taps++);
        World.Tap(button.Object);
        World.Tap(button.Object);
        Assert.Equal(1, taps);
        World.Run(15);
        World.Tap(button.Object);
        Assert.Equal(2, taps);
        Assert.Equal(["Title", "Title:Play _1__", "Title:Play _1__"], Analytics.Instance.History.NavigationHistory);

        World.Run(15);
        button.PreventDoubleClick = false;
        World.Tap(button.Object);
        World.Tap(button.Object);
        Assert.Equal(4, taps);
        button.InteractiveItem.Enabled = false;
        World.Tap(button.Object);
        Assert.Equal(4, taps);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Two_taps_in_one_slow_frame_count_as_one(bool onListInButton)
    {
        var taps = 0;
        var button = Button();
        button.Setup(_ => taps++);
        if (onListInButton) AddList(button);
        var at = MiddleOf(button);
        for (var i = 0; i < 2; i++)
        {
            World.Pointer.Push(new InputEvent.PointerDown(at));
            World.Pointer.Push(new InputEvent.PointerUp(at));
        }
        World.Run();
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_pressed_button_is_dark_while_the_finger_is_on_it()
    {
        var button = Button();
        var image = button.Get<Image>()!;
        image.Color = new(1, 0.5f, 1);
        World.Press(MiddleOf(button));
        Assert.Equal(0.3f, image.Color.G, 3);
        World.MoveTo(MiddleOf(button) + new Vector2(0, -200));
        Assert.Equal(0.5f, image.Color.G);
        World.MoveTo(MiddleOf(button));
        Assert.Equal(0.3f, image.Color.G, 3);
        button.Disabled = true;
        Assert.Equal(0.2f, image.Color.G, 3);
        World.Release(MiddleOf(button));
        button.Disabled = false;
        Assert.Equal(0.5f, image.Color.G);
    }

    [Fact]
    public void Scrolling_a_list_releases_the_pressed_button_in_it()
    {
        var (list, content, button) = (Place("list", 0, 0, 320, 300), Place("content", 0, 0, 320, 900), Button());
        content.SetParent(list.Add(new QKScrollRect { Content = content.Rect }).Object);
        button.Object.SetParent(content);
        var at = MiddleOf(button);
        World.Press(at);
        Assert.Equal(0.6f, button.Get<Image>()!.Color.R);
        World.MoveTo(at + new Vector2(0, -30));
        World.Run();
        Assert.Equal(Color.White, button.Get<Image>()!.Color);
        World.MoveTo(at + new Vector2(0, -200));
        World.MoveTo(MiddleOf(button));
        Assert.Equal(Color.White, button.Get<Image>()!.Color);
    }

    [Fact]
    public void A_finger_that_stops_a_list_neither_taps_nor_holds_the_button_there()
    {
        var (list, content, button, presses) = (Place("list", 0, 0, 320, 300), Place("content", 0, 0, 320, 900), Button(), 0);
        var view = list.Add(new QKScrollRect { Content = content.Rect, Velocity = new(0, 300) });
        content.SetParent(list);
        button.Object.SetParent(content);
        button.Setup(_ => presses++);
        button.SetupLongClick(_ => presses++);
        button.LongPressEnabled = true;
        var at = MiddleOf(button);
        World.Pointer.Push(new InputEvent.PointerDown(at, IsFinger: true));
        World.Run(40);
        World.Release(at);
        Assert.Equal((Vector2.Zero, 0), (view.Velocity, presses));
    }

    [Fact]
    public void Each_tap_on_a_list_in_a_button_presses_the_button()
    {
        var (taps, button) = (0, Button());
        button.Setup(_ => taps++);
        AddList(button);
        for (var i = 0; i < 3; i++)
        {
            World.Tap(MiddleOf(button));
            World.Run(15);
        }
        Assert.Equal(3, taps);
    }

    [Fact]
    public void A_button_that_is_hidden_while_pressed_returns_unpressed()
    {
        var button = Button();
        World.Press(MiddleOf(button));
        button.Object.Active = false;
        World.Run();
        button.Object.Active = true;
        Assert.Equal(Color.White, button.Get<Image>()!.Color);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_row_that_was_reused_during_a_press_is_not_clicked(bool parksOffscreen)
    {
        var row = Button();
        var pool = new ObjectPool(row.Object, 0, Page);
        if (parksOffscreen) pool.OptimizeForUi(3, Page.Rect);
        row.Object.Active = false;
        var bought = new List<object?>();
        SceneObject Show(string what)
        {
            var spawned = pool.SpawnObject();
            spawned.Get<DarkenButton>()!.Setup(bought.Add, what);
            return spawned;
        }

        var cheap = Show("cheap");
        World.Press(World.Pointer.PlaceOf(cheap));
        pool.PoolObject(cheap);
        Assert.Same(cheap, Show("dear"));
        World.Release(World.Pointer.PlaceOf(cheap));
        Assert.Empty(bought);
        World.Tap(cheap);
        Assert.Equal(["dear"], bought);
    }

    [Fact]
    public void Losing_the_window_focus_releases_the_pressed_button()
    {
        var button = Button();
        World.Press(MiddleOf(button));
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        World.Run();
        Assert.Equal(Color.White, button.Get<Image>()!.Color);
    }

    [Fact]
    public void The_content_checker_reports_unreachable_buttons()
    {
        var button = Place("play", 0, 0, 100, 40).Add<DarkenButton>();
        Assert.Contains("InteractiveItem", Assert.Single(((IContentCheck)button).FindMistakes()));
        button.Object.Add<InteractiveItem>();
        Assert.Empty(((IContentCheck)button).FindMistakes());
    }

    [Fact]
    public void A_button_that_was_disabled_while_hidden_looks_disabled()
    {
        var button = Button();
        var own = button.Object.Need<Image>().Material = new(World.Service<Assets>().Get<Effect>("effects/sheen"));
        var sheen = button.Object.Add<UISheen>();
        Assert.NotSame(own, button.Object.Need<Image>().Material);
        var label = new SceneObject("label", button.Object).Add<Label>();
        button.Object.Active = false;
        button.Disabled = true;
        button.Object.Active = true;
        Assert.Equal((0.4f, true), (label.Color.R, sheen.Disabled));
        Assert.Same(own, button.Object.Need<Image>().Material);
        World.Tap(button.Object);
        Assert.True(BlockableEventSystem.Instance.InputsEnabled);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 3)]
    public void Only_individual_sheens_have_times_of_their_own(bool individual, int times)
    {
        World.Random = new(1);
        var sheens = Enumerable.Range(0, 3).Select(i => Place($"{i}", 0, 0, 10, 10).Add<Image>().Object.Add(new UISheen { Individual = individual })).ToList();
        Assert.Equal(times, sheens.Select(static sheen => sheen.Object.Need<Image>().Material!.Get<float>("delay")).Distinct().Count());
    }

    [Fact]
    public void Holding_a_button_is_a_long_press_and_no_tap()
    {
        var happened = new List<string>();
        var button = Button();
        button.Setup(_ => happened.Add("tap"));
        button.SetupLongClick(_ => happened.Add("long"));
        button.LongPressEnabled = true;

        World.Press(MiddleOf(button));
        World.Run(20);
        Assert.Empty(happened);
        World.Run(10);
        World.Release(MiddleOf(button));
        Assert.Equal(["long"], happened);

        World.Press(MiddleOf(button));
        World.MoveTo(MiddleOf(button) + new Vector2(6, 0));
        World.Run(40);
        World.Release(MiddleOf(button));
        Assert.Equal(["long", "tap"], happened);
    }

    [Fact]
    public void A_long_tap_stays_a_tap_if_nothing_handles_long_presses()
    {
        var taps = 0;
        var button = Button();
        button.LongPressEnabled = true;
        button.Setup(_ => taps++);
        World.Press(MiddleOf(button));
        World.Run(40);
        World.Release(MiddleOf(button));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void Blocking_the_input_releases_the_pressed_button()
    {
        var taps = 0;
        var button = Button();
        button.Setup(_ => taps++);
        World.Press(MiddleOf(button));
        BlockableEventSystem.Instance.AutoReleaseAppInputBlockerAfterDelay(1);
        World.Run(2);
        Assert.Equal(Color.White, button.Get<Image>()!.Color);
        World.Release(MiddleOf(button));
        Assert.Equal(0, taps);
    }

    [Theory]
    [InlineData(60, 10, SwipeDir.Right)]
    [InlineData(-60, 10, SwipeDir.Left)]
    [InlineData(10, 60, SwipeDir.Up)]
    [InlineData(0, -60, SwipeDir.Down)]
    [InlineData(60, 60, SwipeDir.Right)]
    [InlineData(8, 8, null)]
    public void A_swipe_has_the_direction_of_the_finger(float x, float y, SwipeDir? expected)
    {
        SwipeDir? swiped = null;
        var taps = 0;
        var place = Place("place", 100, 300, 200, 200);
        place.Add<InteractiveItem>();
        var handler = place.Add<TouchInteractiveItemHandler>();
        handler.SwipeList.Add(dir => swiped = dir);
        handler.ClickList.Add(() => taps++);
        var at = MiddleOf(handler);
        World.Drag(at, at + new Vector2(x, y), frames: 4);
        Assert.Equal(expected, swiped);
        Assert.Equal(expected is null ? 1 : 0, taps);
    }

    [Fact]
    public void A_cancelled_touch_is_no_swipe()
    {
        var place = Place("place", 100, 300, 200, 200);
        place.Add<InteractiveItem>();
        var handler = place.Add<TouchInteractiveItemHandler>();
        handler.SwipeList.Add(dir => Assert.Fail($"swiped {dir}"));
        World.Press(MiddleOf(handler));
        World.MoveTo(MiddleOf(handler) + new Vector2(60, 0));
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        World.Run();
        Assert.Empty(Lines);
    }

    [Fact]
    public void An_object_that_hides_itself_when_pressed_causes_no_error()
    {
        var place = Place("place", 100, 300, 200, 200);
        place.Add<InteractiveItem>();
        var handler = place.Add<InteractiveItemHandler>();
        handler.PointerDownList.Add(() => place.Active = false);
        World.Tap(MiddleOf(handler));
        Assert.False(place.Active);
        Assert.Empty(Lines);
    }

    [Fact]
    public void On_a_page_with_its_own_raycaster_only_interactive_items_are_hit_the_front_one_first()
    {
        Page.Add<InteractiveItemRaycaster>();
        var (behind, before) = (Button("behind"), Button("before"));
        Place("veil", 0, 0, 320, 692).Add(new Image { Touchable = true });
        Assert.Equal(before.Object, World.Pointer.Find(MiddleOf(before)));
        behind.Object.SiblingIndex = 2;
        Assert.Equal(behind.Object, World.Pointer.Find(MiddleOf(before)));
        behind.Object.SetParent(Place("top", 0, 0, 320, 100));
        Assert.Equal(behind.Object, World.Pointer.Find(MiddleOf(before)));
        behind.Get<InteractiveItem>()!.Enabled = false;
        Assert.Equal(before.Object, World.Pointer.Find(MiddleOf(before)));
    }

    [Fact]
    public void Touches_pass_through_a_button_whose_interactive_item_is_disabled()
    {
        var (behind, before) = (Button("behind"), Button("before"));
        Assert.Equal(before.Object, World.Pointer.Find(MiddleOf(before)));
        before.InteractiveItem.Enabled = false;
        Assert.Equal(behind.Object, World.Pointer.Find(MiddleOf(before)));
    }

    [Fact]
    public void Objects_that_move_to_another_such_page_are_hit_there()
    {
        var later = new SceneObject("later", Page.Parent, layout: true);
        foreach (var page in new[] { Page, later }) (page.Get<Canvas>() ?? page.Add<Canvas>()).Object.Add<InteractiveItemRaycaster>();
        var (group, button) = (Place("group", 0, 0, 320, 100), Button());
        button.Object.SetParent(group);
        group.SetParent(later);
        Assert.Equal(button.Object, World.Pointer.Find(MiddleOf(button)));
    }

    [Fact]
    public void A_badge_shows_counts_and_marks()
    {
        var inbox = Place("inbox", 0, 0, 60, 60);
        inbox.Add<InteractiveItem>();
        var button = inbox.Add(new BadgedDarkenButton { BadgeTemplate = "ui/badge" });
        button.Setup(null);
        var text = inbox.NeedBelow<Label>(inactiveToo: true);
        Assert.False(text.Enabled);
        button.BadgeWithCount(1234);
        Assert.Equal((true, "1,234"), (text.Enabled, text.Text));
        button.BadgeWithCount(0, enable: true, "!");
        Assert.Equal((true, "!"), (text.Enabled, text.Text));
        button.BadgeWithCount(0);
        Assert.False(text.Enabled);
    }

    [Fact]
    public void A_bar_shrinks_and_fades_near_its_end()
    {
        var fill = Place("fill", 0, 0, 200, 10);
        fill.Add<Image>();
        var bar = Page.Add(new HudBar { BarFill = fill, FadeProgress = 0.5f, InitialProgress = 0.5f });
        bar.SetProgress(0.1f);
        World.Run();
        Assert.Equal(100, fill.Rect.Width);
        bar.Progress = 0.75f;
        Assert.Equal((150, 0.5f), (fill.Rect.Width, fill.Need<Image>().Color.A));
        bar.Progress = 1.5f;
        Assert.Equal((200, 1), (fill.Rect.Width, bar.Progress));
    }

    /// <summary>The list receives the presses, and the button the clicks.</summary>
    private void AddList(DarkenButton button) =>
        Place("list", 0, 0, 100, 40, button.Object).Add(new QKScrollRect { Content = Place("content", 0, 0, 100, 400, button.Object).Rect });
}
