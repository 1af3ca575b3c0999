using QV.Config;
using QV.Content;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>From the first frame to the main menu, with a server, as somebody who sits down to play.</summary>
public sealed class FirstStartTests
{
    [Fact]
    public void A_new_player_accepts_the_terms_once_and_is_asked_whether_he_is_new_until_he_has_won_experience()
    {
        using var server = GameServer.Start(TestContent.Options);
        using (var game = Sit(server, token: "somebody"))
        {
            Press(game, "Returning");
            // Reading how to get an account back leaves the question there.
            Press(game, "Recover");
            Press(game, "Skip");
            Assert.False(StartupManager.Instance.LegalSettingsChecked);
            Press(game, "TAKE MY SEAT");
            ReachMainMenu(game);
            Assert.Equal((1, 1), (ProfileManager.Player!.Stats!.TermsOfServiceVersion, ProfileManager.Player.Stats.PrivacyPolicyVersion));
        }
        using (var again = Sit(server, token: "somebody"))
        {
            Press(again, "New");
            ReachMainMenu(again);
            again.Change(player => player.Grant(new Reward("xp", LootItemType.Currency, 1)));
        }
        using var experienced = Sit(server, token: "somebody");
        ReachMainMenu(experienced);
    }

    private sealed class Telephone : AdvertisingIdentifier
    {
        public IDFAStatus Decision { get; set; } = IDFAStatus.OptInRequired;
        public override IDFAStatus Status => Decision;
        public override bool HasOptInPrompt => true;
    }

    [Theory]
    [InlineData(OptInType.AfterLegalModal)]
    [InlineData(OptInType.SingleModal)]
    public void Where_advertisers_could_know_players_a_new_one_is_asked_and_may_change_his_mind(OptInType how)
    {
        using var server = GameServer.Start(TestContent.Options);
        using var game = Sit(server, token: "caller");
        var phone = new Telephone();
        game.World.Provide<AdvertisingIdentifier>(phone);
        game.Until(() => Shows("New"), "the first question");
        var data = ConfigManager.Data;
        data.Assets["optIn"] = new() { AssetId = "optIn", AssetPath = "templates/samples/poster" };
        data.TemplatePrefabs["optIn"] = new("optIn", []);
        (data.LegalSettings!.OptInType, data.LegalSettings.InitialIosOptInPrefabId) = (how, "optIn");
        Press(game, "New");
        if (how == OptInType.AfterLegalModal) Press(game, "TAKE MY SEAT");
        game.Until(() => ModalManager.Instance is { ModalController.SceneModel: TemplateAssetModalModel, IsMoving: false }, "the question of the advertisers");
        Assert.False(StartupManager.Instance.LegalSettingsChecked);
        phone.Decision = AdvertisingIdentifier.IDFAStatus.Authorized;
        using (game.World.Enter()) ModalManager.Instance.PopModal();
        ReachMainMenu(game);
        Assert.Equal((1, true), (ProfileManager.Player!.Stats!.TermsOfServiceVersion, ProfileManager.Player.Stats.IdfaOptIn));

        phone.Decision = AdvertisingIdentifier.IDFAStatus.Denied;
        game.World.Pointer.Push(new InputEvent.WindowFocus(false));
        game.World.Pointer.Push(new InputEvent.WindowFocus(true));
        game.Pass(0.1);
        using (game.World.Enter()) SceneManager.Instance.PushScene(new HeroBookSceneModel());
        game.Until(() => !ProfileManager.Player!.Stats!.IdfaOptIn, "the server to know");
    }

    [Fact]
    public void Without_a_server_one_can_try_again_until_it_is_there()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Faults.Next(FaultKind.Refuse, "authenticate", times: 99);
        using var game = Sit(server, token: "patient");
        // Its attempts are seconds apart.
        for (var end = DateTime.UtcNow.AddSeconds(60); !Shows("RETRY") && DateTime.UtcNow < end; Thread.Sleep(5)) game.Pass(0.1);
        server.Faults.Clear();
        Press(game, "RETRY");
        Press(game, "New");
    }

    [Fact]
    public void Who_begins_anew_during_the_first_sign_in_gets_to_the_main_menu_and_leaves_nothing_behind()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Faults.Next(ErrorReason.LinkAccount_Unauthorized, "authenticate");
        using var game = Sit(server, token: "hasty");
        Press(game, "RETRY");
        game.Pass(1.5);
        TakeSeat(game);
        Assert.Equal(["ChromeController", "MainMenu", "Persistent"], game.World.Scenes.Select(scene => scene.Name).Order());
    }

    [Fact]
    public void A_server_that_cant_even_start_is_told_like_one_that_is_away()
    {
        using var server = GameServer.Start(TestContent.Options);
        var isDiskFull = true;
        using var game = Sit(server, token: "crammed", address: new(() => isDiskFull ? throw new IOException("no space left on device") : server.Address));
        game.Pass(1);
        game.Until(() => Shows("RETRY"), "the popup");
        isDiskFull = false;
        Press(game, "RETRY");
        Press(game, "New");
    }

    [Fact]
    public void Won_experience_is_told_once_and_another_account_has_terms_of_its_own_to_accept()
    {
        using var server = GameServer.Start(TestContent.Options);
        using var game = Sit(server, token: "winner");
        TakeSeat(game);
        var winner = ProfileManager.Player!.BasicInfo!.GamerId;
        server.Change(realm => realm.Find(winner)!.Grant(new Reward("xp", LootItemType.Currency, 12)));
        game.Poll();
        game.Pass(2);
        Assert.True(Shows("+12 EXP"));
        game.Pass(4);
        Assert.False(Shows("+12 EXP"));

        using (game.World.Enter()) AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken("somebody else");
        using (game.World.Enter()) ChromeManager.Instance.RestartApp("Loading...");
        game.Pass(1.5);
        Press(game, "TAKE MY SEAT");
        ReachMainMenu(game);
        Assert.NotEqual(winner, ProfileManager.Player!.BasicInfo!.GamerId);
    }

    /// <summary>Its content makes no sense.</summary>
    /// <param name="atOnce">Else while it is loaded, and the former screen still leaves.</param>
    private sealed class Broken(bool atOnce) : SceneModel
    {
        public override Scene Scene => Scene.HeroDetails;
        public override BackgroundLayout BackgroundLayout => atOnce ? throw new InvalidDataException("odd content") : default;
        public override void LogAnalyticsScreenView(string? screenNameSuffix = null) => throw new InvalidDataException("odd content");
        public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar;
        public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.None;
    }

    private sealed class Counting : Quitting
    {
        public int Count { get; private set; }
        public override void Quit(bool failed) => Count++;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_screen_that_fails_one_can_begin_anew(bool atOnce)
    {
        using var server = GameServer.Start(TestContent.Options);
        using var game = Sit(server, token: "unlucky");
        TakeSeat(game);
        var quitting = new Counting();
        game.World.Provide<Quitting>(quitting);
        using (game.World.Enter()) SceneManager.Instance.PushScene(new Broken(atOnce));
        game.Until(() => Shows("RETRY"), "the popup");
        // It is the only way on, so that no link can take it away.
        Follow(game, "vantorial://scene/HeroBook");
        game.Pass(1);
        Press(game, "RETRY");
        game.Pass(1.5);
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.HeroBook, ProcessingPendingSceneRecords: false }, "the place that the link names");
        Assert.Equal(0, quitting.Count);
    }

    [Fact]
    public void A_link_opens_an_allowed_place_and_nothing_else()
    {
        using var server = GameServer.Start(TestContent.Options);
        using var game = Sit(server, token: "linked");
        Follow(game, "vantorial://scene/HeroBook");
        Press(game, "New");
        Press(game, "TAKE MY SEAT");
        game.Until(() => SceneManager.Instance.CurrentScene == Scene.HeroBook && !SceneManager.Instance.ProcessingPendingSceneRecords, "the place that was asked for before the start");

        // A rule with a mistake in it opens nothing, and spoils no other.
        ConfigManager.Data.DeepLinkWhitelist!.Insert(0, new("(MainMenu"));
        foreach (var link in new[]
        {
            "vantorial://scene/Settings", "vantorial://scene/MainMenu/../Settings", "vantorial://scene/Settings/://scene/MainMenu", "vantorial://scene/MainMenu%0ASettings",
            "vantorial://velka_auth?code", "vantorial://scene/", "MainMenu", "%",
        })
        {
            Follow(game, link);
            game.Pass(0.5);
            Assert.Equal((Scene.HeroBook, false), (SceneManager.Instance.CurrentScene, SceneManager.Instance.ProcessingPendingSceneRecords));
        }
        // This place is for players who have been here longer.
        Follow(game, "vantorial://scene/DownloadableScene/upper_circle");
        Press(game, "OK");
        Assert.Equal(Scene.HeroBook, SceneManager.Instance.CurrentScene);
        Follow(game, "vantorial://linkthequorvik");
        Press(game, "LATER");
        game.Until(() => !ModalManager.Instance.ModalIsActive, "the answered question to go");
        Follow(game, "vantorial://scene/MainMenu");
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.MainMenu, ProcessingPendingSceneRecords: false }, "the main menu");
        // The news of the theatre has to wait.
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    private sealed class Browser : Device
    {
        public string Page { get; private set; } = "";

        protected override bool Open(Uri address)
        {
            Page = address.AbsoluteUri;
            return true;
        }
    }

    [Fact]
    public void An_account_is_linked_only_when_the_player_began_it_and_agrees_in_the_end()
    {
        using var server = GameServer.Start(TestContent.Options);
        using var game = Sit(server, token: "linker");
        var browser = new Browser();
        game.World.Provide<Device>(browser);
        TakeSeat(game);

        string Begin()
        {
            Follow(game, "vantorial://linkthequorvik");
            Press(game, "LINK");
            game.Until(() => !ModalManager.Instance.ModalIsActive, "the answered question to go");
            return browser.Page.Split("state=")[1];
        }

        void IsIgnored(string link)
        {
            Follow(game, link);
            game.Pass(0.5);
            Assert.False(PopupManager.Instance.PopupIsActive);
        }

        var former = Begin();
        var state = Begin();
        foreach (var link in new[] { "velka_auth?code", "velka_auth?code?", $"velka_auth?code?{former}", $"velka_auth??{state}" }) IsIgnored($"vantorial://{link}");
        Follow(game, $"vantorial://velka_auth?code?{state}");
        Press(game, "LATER");
        game.Until(() => !PopupManager.Instance.PopupIsActive, "the question to go");
        IsIgnored($"vantorial://velka_auth?code?{state}");
        Assert.False(ProfileManager.Player!.BasicInfo!.IsLinkedToTheQuorvik);

        Follow(game, $"vantorial://velka_auth?code?{Begin()}");
        Press(game, "LINK");
        game.Until(() => ProfileManager.Player!.BasicInfo!.IsLinkedToTheQuorvik, "the link");
        Assert.DoesNotContain(game.Log, line => line.Contains(state, StringComparison.Ordinal));
    }

    [Fact]
    public void A_game_that_wont_start_shows_its_tools_without_a_server()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Faults.Next(FaultKind.Refuse, "authenticate", times: 99);
        using var game = Sit(server, token: "broken", safeMode: true);
        game.Until(() => SceneManager.Instance.CurrentScene == Scene.SafeMode, "the tools");
        game.Until(() => Labels().Any(label => label.Text.Contains(DeviceAuthToken.ComputeSHA1("broken")!, StringComparison.Ordinal)), "the code that support asks for");
        server.Faults.Next(FaultKind.Refuse, "debug", times: 9);
        Press(game, "Reset Account");
        Press(game, "CONTINUE");
        game.Until(() => Shows("The server has refused to do that."), "the bad news");
        Press(game, "OK");
        game.Pass(1);

        // Another server, from the next start on.
        Press(game, "Set Server Environment");
        game.Until(() => Shows("Use this server"), "the choice");
        foreach (var (typed, chosen) in new[] { ("http://example.org", null), ("https://example.org", "https://example.org/") })
        {
            using (game.World.Enter()) Vantorial.Engine.World.Current.Scenes.SelectMany(scene => scene.Root.GetAllBelow<InputField>()).Single().Text = typed;
            Press(game, "Use this server");
            Assert.Equal(chosen, ServerAddress.Chosen?.AbsoluteUri);
            if (chosen is null) Press(game, "OK");
        }
        Press(game, "Production");
        Assert.Null(ServerAddress.Chosen);
        using (game.World.Enter()) SceneManager.Instance.PopScene();
        Press(game, "Start the game");
        Assert.False(game.World.Service<StoredSettings>().Has(StartupManager.SAFE_MODE_KEY));
    }

    private static void Follow(TestGame game, string link)
    {
        using var entered = game.World.Enter();
        TheQuorvikManager.Instance.DidOpenFromDeepLink(link);
    }

    private static void TakeSeat(TestGame newcomer)
    {
        Press(newcomer, "New");
        Press(newcomer, "TAKE MY SEAT");
        ReachMainMenu(newcomer);
    }

    private static void ReachMainMenu(TestGame game)
    {
        game.Until(() => SceneManager.Instance is { CurrentScene: Scene.MainMenu, ProcessingPendingSceneRecords: false }, "the main menu");
        Assert.True(StartupManager.Instance.LegalSettingsChecked);
        // What is new in the theatre is another matter.
        using (game.World.Enter()) ModalManager.Instance.ClearAllDismissibleModals();
        game.Until(() => !ModalManager.Instance.ModalIsActive, "the messages to go");
    }

    private static TestGame Sit(GameServer server, string token, bool safeMode = false, ServerAddress? address = null)
    {
        var game = new TestGame(server);
        using var entered = game.World.Enter();
        GameParts.AddTo(game.World);
        AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken(token);
        if (address is not null) game.World.Provide(address);
        if (safeMode) game.World.Service<StoredSettings>().Set(StartupManager.SAFE_MODE_KEY, 1);
        game.World.Load("LoadingScreen");
        return game;
    }

    private static void Press(TestGame game, string text)
    {
        game.Until(() => Shows(text), $"a button \"{text}\"");
        game.Pass(0.6);
        using var entered = game.World.Enter();
        game.World.Tap(Labels().First(label => label.Text == text).Object);
        game.Pass(0.3);
    }

    private static bool Shows(string text) => Labels().Any(label => label.Text == text);

    private static IEnumerable<Label> Labels() => Vantorial.Engine.World.Current.Scenes.SelectMany(scene => scene.Root.GetAllBelow<Label>());
}
