using Vantorial.Engine;

namespace QV.Tests;

public sealed class NavigationTests : TestWorld
{
    private static SceneManager Screens => SceneManager.Instance;
    private static ModalManager Modals => ModalManager.Instance;
    private static PopupManager Popups => PopupManager.Instance;

    /// <summary>A screen that is told apart by its details.</summary>
    private sealed class Place(Scene scene, string details = "") : SceneModel
    {
        public override Scene Scene => scene;
        public override string AnalyticsDetails => details;
        public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
        public override ChromeLayout ChromeLayout => details == "" ? ChromeLayout.GamerHudBar | ChromeLayout.TabButtonsBar : ChromeLayout.NavigationBar;
        public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
        public override string NavigationBarContext => scene.ToString();
    }

    [Fact]
    public void The_history_remembers_the_way_back_without_repeating_itself()
    {
        var home = new Place(Scene.MainMenu);
        Go(() => Screens.PushScene(home), "MainMenu");
        Go(() => Screens.PushScene(new Place(Scene.HeroDetails, "ada")), "MainMenu HeroDetails");
        Go(() => Screens.PushScene(new Place(Scene.HeroDetails, "ada")), "MainMenu HeroDetails");
        Go(() => Screens.PushScene(new Place(Scene.HeroDetails, "bob")), "MainMenu HeroDetails HeroDetails");
        Go(() => Screens.PushScene(new Place(Scene.HeroDetails, "ada")), "MainMenu HeroDetails HeroDetails HeroDetails");
        // The first visit to Ada is not worth a second one on the way back.
        Go(Screens.PopScene, "MainMenu HeroDetails");
        Assert.Equal("bob", Screens.CurrentSceneModel.AnalyticsDetails);
        Go(() => Screens.PushSceneOrScrollToTop(new Place(Scene.MainMenu)), "MainMenu");
        Assert.Same(home, Screens.CurrentSceneModel);
        Go(Screens.PopScene, "MainMenu");
        Assert.NotSame(home, Screens.CurrentSceneModel);
        Assert.Throws<InvalidOperationException>(() => Screens.PopToSceneRecord(new(home)));
    }

    [Fact]
    public void One_modal_waits_for_the_other_and_the_screen_below_is_off_meanwhile()
    {
        Go(() => Screens.PushScene(new Place(Scene.MainMenu)), "MainMenu");
        Modals.PushModal(new Place(Scene.KickMessageModal) { Dismissible = false });
        Modals.PushInsertModal(new Place(Scene.HeroMaxModal));
        Settle();
        Assert.Equal(Scene.KickMessageModal, Modals.PeekScene()!.Model.Scene);
        Modals.PopModal();
        Settle();
        Assert.Equal(2, Modals.ModalStackCount);

        // A press beside it takes it away all the same.
        World.Type(Key.Escape);
        Settle();
        Assert.Equal(Scene.HeroMaxModal, Modals.PeekScene()!.Model.Scene);
        Assert.Equal("Hero Max Modal", World.Find("PlaceholderModal")!.GetBelow<Label>()!.Text);
        World.Type(Key.Escape);
        Settle();
        Assert.False(Modals.ModalIsActive);
        Assert.Equal(Scene.MainMenu, Screens.CurrentScene);
    }

    /// <summary>Somebody in a great hurry, with both hands.</summary>
    [Fact]
    public void Whatever_one_does_the_game_comes_to_rest_with_one_screen_and_open_input()
    {
        Go(() => Screens.PushScene(new Place(Scene.MainMenu)), "MainMenu");
        var random = new Random(5);
        var places = new[] { Scene.MainMenu, Scene.GuildChat, Scene.HeroDetails, Scene.Settings };
        for (var round = 0; round < 150; round++)
        {
            for (var i = random.Next(1, 12); i > 0; i--)
            {
                Do(random.Next(12));
                Frames(random.Next(0, 12));
            }
            Settle();
            Assert.NotNull(Screens.SceneController);
            var scenes = World.Scenes.Count(scene => scene.Root.GetBelow<ISceneController>(inactiveToo: true) is not null);
            Assert.Equal(1, scenes);
            Assert.Equal(Modals.ModalController is null ? 0 : 1, World.Scenes.Count(scene => scene.Root.GetBelow<IModalController>(inactiveToo: true) is not null));
            Modals.ClearAllModals();
            Settle();
        }
        Assert.DoesNotContain(Lines, line => line.StartsWith("Error", StringComparison.Ordinal));

        void Do(int what)
        {
            switch (what)
            {
                case < 4: Screens.PushScene(new Place(places[what], random.Next(2) == 0 ? "" : "x"), forcePush: random.Next(4) == 0); break;
                case < 6: Screens.PopScene(); break;
                case 6: Screens.PopToScene(places[random.Next(places.Length)]); break;
                case 7: Screens.LoadSceneRecordStack(Screens.NavigationStack); break;
                case 8: Modals.PushModal(new Place(Scene.KickMessageModal)); break;
                case 9: Modals.PopModal(); break;
                case 10: Modals.KillAllModals(); break;
                default: World.Type(Key.Escape); break;
            }
        }
    }

    private void Go(Action action, string history)
    {
        action();
        Settle();
        Assert.Equal(history, string.Join(' ', Screens.NavigationStack.Select(record => record.Model.Scene)));
    }

    private void Settle()
    {
        // Files are read beside the game, and the machine may be busy.
        var end = DateTime.UtcNow.AddSeconds(20);
        for (var i = 0; DateTime.UtcNow < end; i++)
        {
            Frames();
            if (!Screens.ProcessingPendingSceneRecords && !Modals.IsMoving && BlockableEventSystem.Instance.InputsEnabled && i > 3) return;
            if (i > 30) Thread.Sleep(1);
        }
        Assert.Fail("the game does not come to rest");
    }
}
