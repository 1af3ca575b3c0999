using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Nav;

public sealed class NavigationTests : LayerTest
{
    [Fact]
    public void The_history_contains_each_screen_once()
    {
        var mainMenu = new SamplePlaceModel(Scene.MainMenu);
        Go(() => Screens.PushScene(mainMenu), "MainMenu");
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower, "ada")), "MainMenu __DEPRECATED__PvpTower");
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower, "ada")), "MainMenu __DEPRECATED__PvpTower");
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower, "bob")), "MainMenu __DEPRECATED__PvpTower __DEPRECATED__PvpTower");
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower, "ada")),
            "MainMenu __DEPRECATED__PvpTower __DEPRECATED__PvpTower __DEPRECATED__PvpTower");
        // The first visit to Ada isn't repeated on the way back.
        Go(Screens.PopScene, "MainMenu __DEPRECATED__PvpTower");
        Assert.Equal("bob", Screens.CurrentSceneModel.AnalyticsDetails);
        Go(() => Screens.PushSceneOrScrollToTop(new SamplePlaceModel(Scene.MainMenu)), "MainMenu");
        Assert.Same(mainMenu, Screens.CurrentSceneModel);
        Go(Screens.PopScene, "MainMenu");
        Assert.NotSame(mainMenu, Screens.CurrentSceneModel);
        Assert.Throws<InvalidOperationException>(() => Screens.PopToSceneRecord(new(mainMenu)));
    }

    [Fact]
    public void The_current_screens_tab_does_nothing_after_a_loading_screen()
    {
        var loading = new SamplePlaceModel(Scene.GuildChat);
        Go(() => Screens.PushScene(loading), "GuildChat");
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.MainMenu)), "GuildChat MainMenu");
        loading.RemoveFromStack = true;
        Chrome.TabBar.SetSelectedButton(TabBar.TabBarButton.Home);
        Chrome.TabBar.OnButtonPressed(TabBar.TabBarButton.Home);
        Assert.False(Screens.ProcessingPendingSceneRecords);
    }

    [Fact]
    public void Modals_open_one_after_another_and_block_the_screen_below()
    {
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.MainMenu)), "MainMenu");
        Modals.PushModal(new SamplePlaceModel(Scene.KickMessageModal) { Dismissible = false });
        Modals.PushInsertModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal));
        Settle();
        Assert.Equal(Scene.KickMessageModal, Modals.PeekScene()!.Model.Scene);
        Modals.PopModal();
        Settle();
        Assert.Equal(2, Modals.ModalStackCount);

        // A tap outside closes it anyway.
        World.Type(Key.Escape);
        Settle();
        Assert.Equal(Scene.__DEPRECATED__FriendAddModal, Modals.PeekScene()!.Model.Scene);
        Assert.Equal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal).Title, World.Find("SampleModal")!.NeedBelow<Label>().Text);
        World.Type(Key.Escape);
        Settle();
        Assert.False(Modals.ModalIsActive);
        Assert.Equal(Scene.MainMenu, Screens.CurrentScene);
    }

    /// <summary>A modal or popup whose content is invalid.</summary>
    private sealed class Broken(Scene scene, string file) : SceneModel
    {
        public override Scene Scene => scene;
        public override string SceneFile => file;
        public override string AnalyticsDetails => throw new InvalidDataException("odd content");
        public override BackgroundLayout BackgroundLayout => default;
        public override ChromeLayout ChromeLayout => default;
        public override NavigationBarLayout NavigationBarLayout => default;
    }

    [Fact]
    public void A_failing_modal_closes_and_unblocks_the_screen()
    {
        Start();
        Modals.PushModal(new Broken(Scene.__DEPRECATED__FriendAddModal, "SampleModal"));
        Settle();
        Frames(20);
        Assert.Equal((false, false), (Modals.ModalIsActive, Chrome.ModalScrim.Object.Active));
        Assert.Single(Lines, line => line.Contains("odd content", StringComparison.Ordinal));
        Go(() => Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower, "ada")), "MainMenu __DEPRECATED__PvpTower");
    }

    [Fact]
    public void A_failing_popup_does_not_block_the_next_one()
    {
        Start();
        Popups.LoadPopup(new Broken(Scene.AlertViewPopup, "AlertViewPopup"));
        ErrorPopup.ShowAlertOne("Odd", "Something was wrong with that.", "OK");
        Settle();
        Press("OK");
        Assert.Equal((false, false), (Popups.PopupIsActive, Chrome.PopupScrim.Object.Active));
    }

    /// <summary>
    /// Otherwise a key pressed between two screens would quit the game, since there is no screen to leave.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Input_is_blocked_until_all_queued_screens_are_open(bool modals)
    {
        Start();
        if (modals) Modals.PushModal(new SamplePlaceModel(Scene.KickMessageModal));
        else Screens.PushScene(new SamplePlaceModel(Scene.__DEPRECATED__PvpTower));
        Frames(3);
        if (modals) Modals.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal));
        else Screens.PushScene(new SamplePlaceModel(Scene.GuildChat));
        Frames();
        while (modals ? Modals.IsMoving : Screens.ProcessingPendingSceneRecords)
        {
            Assert.False(BlockableEventSystem.Instance.InputsEnabled);
            Frames();
        }
        Settle();
    }

    /// <summary>Performs random actions in quick succession.</summary>
    [Fact]
    public void Random_navigation_ends_in_a_consistent_state_that_accepts_input()
    {
        Start();
        var random = new Random(5);
        var places = new[] { Scene.MainMenu, Scene.GuildChat, Scene.__DEPRECATED__PvpTower, Scene.ProfileEdit };
        for (var round = 0; round < 100; round++)
        {
            for (var i = random.Next(1, 14); i > 0; i--)
            {
                Do(random.Next(22));
                Frames(random.Next(0, 12), random.Next(5) == 0 ? 0.2 : 1 / 64d);
            }
            Settle();
            Assert.NotNull(Screens.SceneController);
            AssertLayers<ISceneController>(1);
            AssertLayers<IModalController>(Modals.ModalController is null ? 0 : 1);
            AssertLayers<IPopupController>(Popups.PopupController is null ? 0 : 1);
            Assert.Equal(Modals.ModalIsActive, Chrome.ModalScrim.Object.Active);
            Assert.Equal(Popups.PopupIsActive, Chrome.PopupScrim.Object.Active);

            // Everything that is open can be closed by touch.
            for (var left = Popups.PopupQueueCount + 1; left > 0 && Popups.PopupIsActive; left--) Press("OK");
            Assert.False(Popups.PopupIsActive);
            Modals.ClearAllModals();
            Settle();
        }
        Frames(64 * 60);
        Assert.False(Chrome.ToastIsVisible);
        Assert.DoesNotContain(Lines, line => line.StartsWith("Error", StringComparison.Ordinal));

        void Do(int what)
        {
            switch (what)
            {
                case < 4: Screens.PushScene(new SamplePlaceModel(places[what], random.Next(2) == 0 ? "" : "x"), forcePush: random.Next(4) == 0); break;
                case < 6: Screens.PopScene(); break;
                case 6: Screens.PopToScene(places[random.Next(places.Length)]); break;
                case 7: Screens.LoadSceneRecordStack(Screens.NavigationStack); break;
                case 8: Modals.PushModal(new SamplePlaceModel(Scene.KickMessageModal)); break;
                case 9: Modals.PopModal(); break;
                case 10: Modals.KillAllModals(); break;
                case 11: Modals.PushInsertModal(AlertViewModalModel.TwoChoices("Really?", "", "No", _ => Modals.PopModal(), "Yes", null)); break;
                case < 14: Popups.LoadPopup(AlertViewPopupModel.OneChoice("So it is", "", "OK", _ => Popups.PopPopup())); break;
                case 14: Popups.PopPopup(); break;
                case 15: Popups.ClearAllPopups(); break;
                case 16: Popups.KillAllPopups(); break;
                case 17: Chrome.QueueLocalToast(new() { Title = "News" }); break;
                case 18: Chrome.DismissToast(ifVisible: false); break;
                case < 21: World.Tap(new Vector2(random.Next(World.Screen.Width), random.Next(World.Screen.Height))); break;
                default: World.Type(Key.Escape); break;
            }
        }

        void AssertLayers<T>(int count) where T : class =>
            Assert.Equal(count, World.Scenes.Count(scene => scene.Root.GetBelow<T>(inactiveToo: true) is not null));
    }

    private void Go(Action action, string history)
    {
        action();
        Settle();
        Assert.Equal(history, string.Join(' ', Screens.NavigationStack.Select(record => record.Model.Scene)));
    }
}
