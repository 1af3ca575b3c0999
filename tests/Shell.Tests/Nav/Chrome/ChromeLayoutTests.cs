using Vantorial.Engine;

namespace QV.Tests;

public sealed class ChromeLayoutTests : ChromeTest
{
    private const ChromeLayout Player = ChromeLayout.GamerHudBar, Title = ChromeLayout.NavigationBar, Foot = ChromeLayout.TabButtonsBar;

    private static readonly ChromeLayout[] Layouts = [ChromeLayout.None, Player, Title, Player | Title];

    public static IEnumerable<object[]> Changes => Layouts.SelectMany(from => Layouts.Select(to => new object[] { from, to }));

    [Theory]
    [MemberData(nameof(Changes))]
    public void The_bars_reach_their_positions_within_a_tenth_of_a_second(ChromeLayout from, ChromeLayout to)
    {
        Change(from);
        Frames(12);
        Change(to);
        Assert.Equal((from ^ to).HasFlag(Player), Chrome.AnimatingHud);
        Frames(12);
        AssertAtRest(to);
    }

    [Fact]
    public void The_bars_move_while_the_game_is_paused()
    {
        using var pause = World.Clock.Pause();
        Change(Player | Title);
        Frames(12);
        AssertAtRest(Player | Title);
    }

    [Fact]
    public void Interrupted_bar_animations_end_at_the_last_requested_state()
    {
        var random = new Random(3);
        for (var round = 0; round < 200; round++)
        {
            var layout = Layouts[random.Next(Layouts.Length)] | (random.Next(2) == 0 ? Foot : 0);
            Change(layout);
            Frames(random.Next(9));
            if (round % 10 != 0) continue;
            Frames(14);
            AssertAtRest(layout);
            Assert.Equal(layout.HasFlag(Foot), Tabs.Object.ActiveInTree);
        }
    }

    private sealed class Place(Scene scene, ChromeLayout layout) : SamplePlaceModel(scene)
    {
        public override BackgroundLayout BackgroundLayout => BackgroundLayout.VictoryLayout();
        public override ChromeLayout ChromeLayout => layout;
    }

    [Fact]
    public void After_fast_navigation_the_bars_match_the_visible_screen()
    {
        var random = new Random(7);
        Scene[] scenes = [Scene.__DEPRECATED__PvpTower, Scene.ProfileEdit, Scene.Leaderboard, Scene.GuildSearch];
        for (var round = 0; round < 60; round++)
        {
            for (var i = random.Next(1, 6); i > 0; i--)
            {
                if (random.Next(4) == 0) Screens.PopScene();
                else if (random.Next(4) == 0) Tabs.OnButtonPressed((TabBar.TabBarButton)random.Next(1, 6));
                else Screens.PushScene(new Place(scenes[random.Next(scenes.Length)], Layouts[random.Next(4)] | (random.Next(2) == 0 ? Foot : 0)));
                Frames(random.Next(10));
            }
            Settle();
            var model = Screens.CurrentSceneModel;
            AssertAtRest(model.ChromeLayout);
            Assert.Equal(model.ChromeLayout.HasFlag(Foot), Tabs.Object.ActiveInTree);
            Assert.False(Chrome.TransitionCover.Object.Active);
            if (!model.ChromeLayout.HasFlag(Title)) continue;
            Assert.Equal(model.NavigationBarContext, Chrome.NavigationBar.Context);
            Assert.True(Chrome.NavigationBar.Object.ActiveInTree);
        }
        Assert.DoesNotContain(Lines, line => line.StartsWith("Error", StringComparison.Ordinal));
    }

    [Fact]
    public void A_screens_insets_match_the_visible_bars()
    {
        World.Service<SafeAreaUtil>().DeviceArea = new(0, 20, World.Screen.Width, World.Screen.Height - 60);
        Assert.Equal((20, 10), Free(ChromeLayout.None));
        Assert.Equal((20 + 80 + 50, 10 + 56), Free(Player | Title | Foot));

        static (double, double) Free(ChromeLayout layout) =>
            Chrome.InsetForLayoutSettings(layout, NavigationBarLayout.TitleOnly) is var insets
                ? (Math.Round(insets.Top, 2), Math.Round(insets.Bottom, 2))
                : default;
    }

    [Fact]
    public void The_next_title_is_prepared_in_the_spare_bar()
    {
        Change(Player | Title);
        var spare = Chrome.NavigationBarForLayout(NavigationBarLayout.TitleOnly, "shop");
        Assert.NotSame(Chrome.NavigationBar, spare);
        spare.SetupNavigationItems(_ => { }, "The Prop Room");
        Assert.Same(spare, Chrome.NavigationBarForLayout(NavigationBarLayout.TitleOnly, "shop"));
        Assert.Equal("The Prop Room", spare.TitleOnlyText.Text);
        Chrome.SetNavigationBarVisible("nobody");
        Assert.NotSame(spare, Chrome.NavigationBar);
        Chrome.SetNavigationBarVisible("shop");
        Assert.Same(spare, Chrome.NavigationBar);
        Assert.False(Chrome.InactiveNavigationBar.Object.Active);

        // Another screen never gets this screen's back button.
        Chrome.NavigationBarForLayout(NavigationBarLayout.TitleOnly, "never shown").SetupNavigationItems(_ => { }, "Lost");
        Assert.False(Chrome.NavigationBarForLayout(NavigationBarLayout.TitleOnly, "guild").BackButton.Object.Active);
    }

    [Fact]
    public void A_background_only_changes_if_the_next_one_looks_different()
    {
        var room = Chrome.BackgroundImage;
        Load(BackgroundLayout.CircleDarkTileLayout() with { PreserveAspect = true });
        Assert.Same(room, Chrome.BackgroundImage);
        Load(BackgroundLayout.SingleColor(new(1, 0, 0)));
        Assert.True(Chrome.LoadingBackground);
        Load(BackgroundLayout.VictoryLayout());
        Frames(20);
        Assert.Equal(World.Service<Assets>().Get<Picture>("pictures/backgrounds/victory"), Chrome.BackgroundImage.Picture);
        Assert.False(Chrome.LoadingBackground || Chrome.InactiveBackgroundImage.Object.Active);

        void Load(BackgroundLayout layout) => Chrome.StartRoutine(Chrome.LoadBackgroundLayout(layout));
    }

    private static void Change(ChromeLayout layout) => Chrome.StartRoutine(Chrome.TransitionWithLayout(layout));

    private static void AssertAtRest(ChromeLayout layout)
    {
        Assert.False(Chrome.AnimatingHud || Chrome.AnimatingNavigationRoot);
        Assert.Equal(layout.HasFlag(Player) ? 0 : null, TopOf(Chrome.GamerHudBar));
        Assert.Equal(!layout.HasFlag(Title) ? null : layout.HasFlag(Player) ? 80 : 0, TopOf(Chrome.NavigationRoot));
        Assert.NotEqual(layout.HasFlag(Player), Chrome.NavigationBar.Valance.Active);
    }
}
