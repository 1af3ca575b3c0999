using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>Tests the overlays of the tutorial, and the prompts on the home screen.</summary>
public sealed class LessonTests : ScreenTest
{
    private sealed class Bell : PushService
    {
        public bool WasAsked { get; private set; }
        public override bool IsAvailable => true;

        public override Work<string>? RequestToken()
        {
            WasAsked = true;
            return null;
        }
    }

    /// <summary>The speed of an ordinary reader.</summary>
    private const double WordsPerSecond = 3;

    private static SceneModel? Shown => ModalManager.Instance.ModalController?.SceneModel;

    private bool Teaches => World.Scenes.SelectMany(scene => scene.Root.GetAllBelow<TutorialHook>()).Any();

    [Fact]
    public void A_lesson_shows_on_its_screen_for_as_long_as_the_server_says()
    {
        Data.Assets["lesson"] = new() { AssetId = "lesson", AssetPath = "templates/samples/lesson" };
        foreach (var (id, priority) in new[] { ("main_1_battle1", TutorialPriority.Low), ("twin", TutorialPriority.Main), ("secret", TutorialPriority.Hidden) })
            Data.TutorialStates[id] = new(id, priority, starting: false, "lesson");
        Me.TutorialStates = ["main_1_battle1", "secret", "twin"];
        Open(new HeroBookSceneModel());
        Driver.Pass(0.1);
        Assert.False(Teaches);
        Assert.Equal("twin main_1_battle1", string.Join(' ', TutorialManager.Instance.States.Select(state => state.TutorialId)));

        Open(new MainMenuSceneModel());
        Driver.Until(() => Teaches, "the lesson");
        Assert.Single(World.Scenes.SelectMany(scene => scene.Root.GetAllBelow<TutorialHook>(inactiveToo: true)));
        TutorialManager.Instance.KillTutorialStates("main_1_battle1");
        Assert.False(TutorialManager.Instance.IsTutorialState("main_1_battle1", "secret"));

        Me.TutorialStates = [];
        Open(new HeroBookSceneModel());
        Open(new MainMenuSceneModel());
        Driver.Pass(0.1);
        Assert.False(Teaches);
    }

    [Fact]
    public void A_hand_points_at_the_map_until_the_player_has_been_there()
    {
        bool Points() => World.Scenes.SelectMany(scene => scene.Root.GetAllBelow<TabBar.ButtonHighlight>()).Any();
        Open(new MainMenuSceneModel());
        Driver.Until(Points, "the hand");
        Open(new ActivityMapModel());
        Driver.Until(() => ChromeManager.Instance.Chrome.ToastIsVisible, "a word about the map");
        Assert.False(Points());
        Driver.Pass(1);
        Driver.Until(() => !Me.TutorialStates!.Contains("main_2_battle2"), "the server to lead on");
        Open(new MainMenuSceneModel());
        Driver.Pass(0.5);
        Assert.False(Points());
    }

    [Theory]
    [InlineData("English")]
    [InlineData("German")]
    [InlineData("French")]
    public void The_words_of_all_lessons_fit_without_shrinking_and_stay_long_enough(string language)
    {
        World.Service<StoredSettings>().Set("userLanguageSetting", language);
        Game.SignIn();
        StartupManager.Instance.LegalizedSetup();
        var view = World.Scenes.SelectMany(static scene => scene.Root.GetAllBelow<PlainToastView>(inactiveToo: true)).Single();
        var icon = World.Service<Assets>().Get<Picture>("pictures/icons/power");
        foreach (var toast in Data.Toasts.Values)
        {
            view.Show(new() { Title = toast.Title, Body = toast.Body, Sprite = icon }, new AssetLoader("test"));
            Assert.Equal((view.Body.FontSize, $"{toast.Body}"), (view.Body.ShownFontSize, view.Body.Text));
            Assert.InRange($"{toast.Title} {toast.Body}".Split(' ').Length / WordsPerSecond, 0, Data.Settings.ToastDuration);
        }
    }

    [Fact]
    public void The_arrow_of_a_lesson_never_lies_on_a_button()
    {
        Game.Change(static player => player.Profile.InboxMessages =
            [new("a", "a", "", 0, openable: false, claimable: true, [new("gold", LootItemType.Currency, 1)])]);
        Assert.Equal(0, ArrowOn("MessageCenter"));
        Assert.Equal(1, ArrowOn("Region/moonlit_meadow"));

        float ArrowOn(string place)
        {
            Open(NavigationUtil.Need(place));
            var tabs = Driver.Below<TabBar>().Single();
            var team = tabs.Tabs[TabBar.TabBarButton.Team].NormalButton;
            tabs.CreateHighlightForButton(team);
            Driver.Pass(0.2);
            return team.Object.Parent!.NeedBelow<HiddenOverButtons>().Object.Need<Group>().Opacity;
        }
    }

    [Fact]
    public void The_player_can_read_the_story_before_playing()
    {
        Data.PopupMessageSettings.GlobalQueueMax = 0;
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
        Settle();
        Press("WHAT HAPPENED?");
        var pages = Data.TutorialAnimaticGroups["prologue"];
        foreach (var page in pages[1..]) Press("NEXT");
        Assert.Equal($"{pages[^1].TitleText}", ModalManager.Instance.ModalController!.GetName());
        // If the game ends now, the letter returns.
        Game.Poll();
        Assert.DoesNotContain("opening_night", Me.PopupMessagesBlacklist ?? []);
        Press("LET'S GO");
        Assert.False(ModalManager.Instance.ModalIsActive);
        Driver.Until(static () => Me.PopupMessagesBlacklist?.Contains("opening_night") == true, "the server's list");
    }

    [Theory]
    [InlineData("SEND HIM", 1)]
    [InlineData("NO BELLS", 0)]
    public void On_devices_with_notifications_the_player_is_asked_for_permission_once(string answer, int stored)
    {
        var bell = new Bell();
        World.Provide<PushService>(bell);
        Me.TutorialStates = [];
        ModalManager.Instance.PushModal(new SamplePlaceModel(Scene.__DEPRECATED__FriendAddModal));
        ModalManager.Instance.PushInsertModal(new SamplePlaceModel(Scene.__DEPRECATED__ComingSoonModal));
        Open(new MainMenuSceneModel());
        // Other modals open first, and the screen below is updated each time.
        for (var i = 0; i < 2; i++)
        {
            Driver.Pass(0.5);
            World.Type(Key.Escape);
            Settle();
        }
        Driver.Until(() => Shown is UserPromptModalModel, "the question");
        Settle();
        Press(answer);
        // The menu registers the device too if the server has responded in the meantime.
        Assert.Equal((stored, stored == 1), (World.Service<StoredSettings>().GetInt(NotificationManager.PREF_KEY_PUSH_NOTIFICATION, -1), bell.WasAsked));
        Open(new HeroBookSceneModel());
        Open(new MainMenuSceneModel());
        Driver.Pass(0.5);
        Assert.Null(Shown);
    }

    [Fact]
    public void The_lesson_about_linked_accounts_ends_for_each_player_who_signs_in()
    {
        for (var i = 0; i < 2; i++)
        {
            Game.Change(static player => player.Profile.TutorialStates = ["linkaccount_2_prompt"]);
            Open(new MainMenuSceneModel());
            Driver.Until(static () => !Me.TutorialStates!.Contains("linkaccount_2_prompt"), "the end of the lesson");
            Open(new SettingsSceneModel());
            World.Service<Features>().Restarted();
        }
    }

    [Fact]
    public void The_lesson_about_raid_bosses_appears_once()
    {
        Game.Change(static player => player.Profile.TutorialStates = ["raidBosses_1_hint"]);
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Driver.Until(() => Shows("Too big for one"), "the lesson");
        Press("ALL RIGHT");
        Open(new MainMenuSceneModel());
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Driver.Pass(1);
        Assert.Null(Shown);
    }

    [Fact]
    public void A_rating_is_asked_for_only_where_nothing_else_shows_and_never_twice()
    {
        World.Provide<PlatformAccount>(new Shop());
        Me.Stats!.Level = 9;
        Open(new HeroBookSceneModel());
        Driver.Until(() => Shown is UserPromptModalModel { PromptConfig.PromptType: PromptType.Ratings }, "the plea");
        Settle();
        World.Type(Key.Escape);
        Settle();
        Open(new MainMenuSceneModel());
        Driver.Pass(0.5);
        Assert.Null(Shown);
    }

    [Fact]
    public void Tutorial_states_that_a_release_has_removed_are_dropped_from_profiles()
    {
        Game.Change(static player => (player.Profile.TutorialStates, player.Notes.ContentDigest) = (["advice_power", "linkaccount_2_prompt"], 0));
        Game.Poll();
        Assert.Equal(["linkaccount_2_prompt"], Me.TutorialStates!);
    }

    [Fact]
    public void The_overlay_of_a_page_leaves_with_it()
    {
        Open(new MainMenuSceneModel());
        ModalManager.Instance.PushModal(new TutorialAnimaticModalModel { AnimaticGroupID = "gemcrush" });
        Settle();
        var lesson = (TutorialAnimaticModalController)ModalManager.Instance.ModalController!;
        Assert.Empty(lesson.OverlayRoot.Children);
        Press("NEXT");
        Assert.Single(lesson.OverlayRoot.Children);
        lesson.Back.SimulateClick(trackAnalytics: false);
        Settle();
        Assert.Empty(lesson.OverlayRoot.Children);
    }

    private sealed class Shop : PlatformAccount
    {
        public override bool TakesRatings => true;
    }
}
