using QV.Config;
using QV.Content;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>Tests how a running game loads its configuration, and handles failures.</summary>
public sealed class ConfigurationTests
{
    private const string File = "/config/";

    private static void SetBuckets(TestGame game, params string[] ids) => game.Change(player => player.Profile.TestBuckets = [.. ids]);

    [Fact]
    public void Content_published_during_play_is_loaded_with_the_next_response()
    {
        var book = Book.Write();
        var folder = TestContent.Pack(book);
        using var server = GameServer.Start(TestContent.Options with { Content = folder });
        using var game = TestGame.Start(server);
        var (revision, version, path) = (ConfigManager.Rev, ConfigManager.Version, ConfigManager.Path);
        game.Poll();
        Assert.Equal(revision, ConfigManager.Rev);

        book.Data.Currencies["gold"].Display = LocalizedString.CreateString("Doubloons");
        book.Data.Quests["novelty"] = Members.Complete(new Quest { QuestId = "novelty" });
        TestContent.Pack(book, folder);
        game.Screens.ConfigChanges += () => Assert.Contains("novelty", ProfileManager.Player.Quests!.Keys);
        game.Poll();
        Assert.Equal(2, game.Screens.ConfigChangeCount);
        Assert.Equal("Doubloons", ConfigManager.Data.Currencies["gold"].Display!);
        Assert.Equal((revision + 1, version + 1), (ConfigManager.Rev, ConfigManager.Version));
        Assert.NotEqual(path, ConfigManager.Path);
        Assert.Contains("novelty", ProfileManager.Player.Quests!.Keys);

        // An invalid release is ignored.
        book.Data.MainMenuBanners["broken"] = Members.Complete(new MainMenuBanner { AssetId = "nowhere" });
        TestContent.Pack(book, folder);
        game.Poll();
        Assert.Equal(version + 1, ConfigManager.Version);
    }

    /// <summary>Both releases have version 1, since versions are counted in each folder.</summary>
    [Fact]
    public void Players_get_the_limits_and_campaigns_of_a_release_that_was_built_in_another_folder()
    {
        var book = Book.Write();
        var folder = TestContent.Pack(book);
        using var server = GameServer.Start(TestContent.Options with { Content = folder });
        using var game = TestGame.Start(server);
        var version = ConfigManager.Version;
        book.Data.Currencies["raid_horns"].MaxValue = 99;
        var campaign = book.Data.InboxCampaigns["summer_week"] = Members.Complete(new InboxCampaign { InboxCampaignId = "summer_week" });
        foreach (var file in Directory.GetFiles(TestContent.Pack(book)))
            System.IO.File.Copy(file, Path.Combine(folder, Path.GetFileName(file)), overwrite: true);
        game.Poll();
        Assert.Equal((version, 99), (ConfigManager.Version, ProfileManager.Player.Currencies!["raid_horns"].Max));
        Assert.Contains(campaign.InboxCampaignId, ProfileManager.Player.InboxCampaignClaims!.Keys);
    }

    [Fact]
    public void What_a_release_removes_while_a_response_is_lost_returns_with_the_next_one()
    {
        var book = Book.Write();
        var relics = book.Data.Relics;
        var copy = new Wire.TTinyProtocol();
        relics.Values.First().Write(copy);
        var novelty = new Wire.TTinyProtocol(copy.Written.ToArray()).Read<Relic>();
        (novelty.RelicId, relics["novelty"]) = ("novelty", novelty);
        var folder = TestContent.Pack(book);
        using var server = GameServer.Start(TestContent.Options with { Content = folder });
        using var game = TestGame.Start(server);
        game.Change(static player => player.Grant(new Profile.Reward("novelty", LootItemType.Relic, 0)));
        Assert.True(HasNovelty());

        var fault = server.Faults.Inject(FaultKind.LoseResponse, "profile/edit");
        var edit = game.Queue(new ProfileEditRequest(new("", "new", Profile.InvitationType.Allow)));
        game.Until(() => fault.Hits == 1, "the loss");
        relics.Remove("novelty");
        TestContent.Pack(book, folder);
        game.UntilAfterRetries(() => edit.Done, "the response");
        Assert.False(HasNovelty());

        relics["novelty"] = novelty;
        TestContent.Pack(book, folder);
        game.Poll();
        Assert.True(HasNovelty());

        static bool HasNovelty() => ProfileManager.Player.Relics!.Values.Any(static relic => relic.ConfigRelicId == "novelty");
    }

    [Fact]
    public void A_request_in_progress_keeps_the_former_release()
    {
        var book = Book.Write();
        var folder = TestContent.Pack(book);
        using var server = GameServer.Start(TestContent.Options with { Content = folder });
        using var client = new HttpClient { BaseAddress = server.Address };
        server.Change(state =>
        {
            var (config, files) = (state.Config, Directory.GetFiles(folder));
            book.Data.Currencies["gold"].Display = LocalizedString.CreateString("Doubloons");
            TestContent.Pack(book, folder);
            var fresh = Path.GetFileName(Directory.GetFiles(folder).Except(files).First());
            _ = client.PostAsync("api/anything", null);
            Assert.True(SpinWait.SpinUntil(() => client.GetAsync($"config/{fresh}").Result.IsSuccessStatusCode, TimeSpan.FromSeconds(60)));
            Assert.True(config == state.Config);
        });
    }

    [Fact]
    public void Another_language_is_loaded_with_the_next_response()
    {
        using var game = TestGame.Start();
        game.World.Service<Vantorial.Engine.StoredSettings>().Set("userLanguageSetting", "German");
        game.Send(new ProfileEditRequest(ProfileManager.Player.Bio!));
        Assert.Equal("Aschen-Polly", ConfigManager.Data.Heroes["r1_fire_seer"].Display!);
        Assert.Equal("Keine Verbindung zum Server", NetworkStatusManager.NETWORKSTATUS_CONNECTIONERROR_TITLE!);
    }

    [Theory]
    [InlineData(FaultKind.Unavailable)]
    [InlineData(FaultKind.TruncateResponse)]
    [InlineData(FaultKind.Break)]
    public void A_file_that_doesnt_arrive_is_fetched_again_after_2_and_4_seconds_and_then_when_the_player_says_so(FaultKind kind)
    {
        using var game = new TestGame();
        var fault = game.Server.Faults.Inject(kind, File, times: 3);
        var session = game.Transport.StartRoutine(game.Transport.InitSession());
        void Failed(int times) => game.Until(() => game.Log.Count(line => line.Contains("Error downloading config")) == times, $"failure {times}");

        Failed(1);
        game.Pass(1.9);
        Assert.Equal(1, fault.Hits);
        game.Pass(0.2);
        Failed(2);
        game.Pass(3.9);
        Assert.Equal(2, fault.Hits);
        game.Pass(0.2);
        game.Until(() => game.Screens.Popup == "Network", "the popup");
        Assert.False(session.Ended);
        game.Screens.Press("RETRY");
        game.Until(() => session.Ended, "the sign-in to end");
        Assert.NotNull(ConfigManager.Data);
    }

    [Fact]
    public void A_configuration_with_unsafe_bundles_is_refused_like_one_that_doesnt_arrive()
    {
        var book = Book.Write();
        book.Data.BundlePaths = new("", "/home/");
        using var server = GameServer.Start(TestContent.Options with { Content = TestContent.Pack(book) });
        using var game = new TestGame(server);
        game.Transport.StartRoutine(game.Transport.InitSession());
        for (var attempt = 1; attempt <= 2; attempt++)
        {
            game.Until(() => game.Log.Count(IsRefusal) == attempt, $"refusal {attempt}");
            game.Pass(2 * attempt + 0.1);
        }
        game.Until(() => game.Screens.Popup == "Network", "the popup");
        Assert.Equal(3, game.Log.Count(IsRefusal));
        Assert.Null(ConfigManager.Data);

        static bool IsRefusal(string line) => line.Contains("can't be fetched safely");
    }

    [Fact]
    public void A_download_that_stands_still_is_given_up_after_6_seconds_and_tried_again_after_one()
    {
        using var game = new TestGame();
        var fault = game.Server.Faults.Inject(FaultKind.StallHalfway, File);
        var session = game.Transport.StartRoutine(game.Transport.InitSession());
        game.Until(() => fault.Hits == 1, "the download to begin");
        game.Until(() => { game.Pass(0.5); return game.Log.Exists(line => line.Contains("'TimeoutError'")); }, "the download to be given up");
        game.Pass(1.1);
        game.Until(() => session.Ended, "the sign-in to end");
    }

    [Fact]
    public void A_slow_download_doesnt_put_the_clock_back()
    {
        using var game = new TestGame();
        var slow = game.Server.Faults.Inject(FaultKind.Stall, File);
        var session = game.StartSignIn();
        game.Until(() => slow.Hits == 1, "the download to begin");
        game.Pass(5);
        slow.Release();
        game.Until(() => session.Ended, "the sign-in to end");
        Assert.Equal(0, (ServerTimeManager.Instance.GetUTC() - game.Server.Clock.Source()).TotalSeconds, tolerance: 1);
    }

    [Fact]
    public void The_game_can_be_closed_in_the_middle_of_a_download()
    {
        var game = new TestGame();
        var fault = game.Server.Faults.Inject(FaultKind.StallHalfway, File);
        game.Transport.StartRoutine(game.Transport.InitSession());
        game.Until(() => fault.Hits == 1, "the download to begin");
        game.Dispose();
        Assert.DoesNotContain(game.Log, line => line.StartsWith("Error"));
    }

    [Fact]
    public void A_file_without_a_required_table_is_no_configuration()
    {
        var book = Book.Write();
        var folder = TestContent.Pack(book);
        using var server = GameServer.Start(TestContent.Options with { Content = folder });
        var file = Directory.EnumerateFiles(folder, "German-*").Single();
        var good = System.IO.File.ReadAllBytes(file);
        var data = ConfigManager.StaticParseConfigData(good);
        var broken = new Wire.TTinyProtocol();
        new TestBucket("no", 1).Write(broken);
        System.IO.File.WriteAllBytes(file, Wire.TZlibTransport.Deflate(broken.Written));

        using var game = new TestGame(server);
        game.World.Service<Vantorial.Engine.StoredSettings>().Set("userLanguageSetting", "German");
        var session = game.Transport.StartRoutine(game.Transport.InitSession());
        game.Until(() => game.Log.Exists(line => line.Contains("Error parsing config on") && line.Contains("required field Settings not set")), "the failure");
        System.IO.File.WriteAllBytes(file, good);
        game.Pass(2.1);
        game.Until(() => session.Ended, "the sign-in to end");
        Assert.Equal(data.Heroes.Count, ConfigManager.Data.Heroes.Count);
    }

    [Fact]
    public void Test_buckets_change_the_configuration_in_place_and_leave_no_trace()
    {
        using var game = TestGame.Start();
        var (data, revision) = (ConfigManager.Data, ConfigManager.Rev);
        string Honor() => ConfigManager.Data.Currencies["honor"].Display!;

        SetBuckets(game, "long_names", "bravo");
        Assert.Same(data, ConfigManager.Data);
        Assert.Equal(("Bravos", 24, revision + 1), (Honor(), data.Settings.PlayerDisplayMaxLength, ConfigManager.Rev));
        SetBuckets(game, "bravo", "long_names");
        Assert.Equal(revision + 1, ConfigManager.Rev);
        SetBuckets(game, "long_names");
        Assert.Equal(("Applause", 24), (Honor(), data.Settings.PlayerDisplayMaxLength));
        SetBuckets(game);
        Assert.Equal(("Honour", 16), (Honor(), data.Settings.PlayerDisplayMaxLength));
    }

    [Fact]
    public void A_bucket_that_cant_be_linked_is_left_out_and_the_game_goes_on()
    {
        using var game = TestGame.Start();
        ConfigManager.Data.BoardShapes["picky"] = new Picky();
        SetBuckets(game, "long_names");
        Assert.Equal(16, ConfigManager.Data.Settings.PlayerDisplayMaxLength);
        Assert.Contains(game.Log, line => line.Contains("long_names"));
        game.Poll();
    }

    [Fact]
    public void Players_of_a_bucket_that_cant_be_linked_can_start_the_game()
    {
        var book = Book.Write();
        book.Data.TestBuckets["broken"] = new("broken", 9) { StoreInventories = new() { ["prop_room"] = [Members.Complete(new StoreInventoryItem())] } };
        book.Rules.TestBuckets["broken"] = 100;
        using var server = GameServer.Start(TestContent.Options with { Content = TestContent.Pack(book) });
        using var game = TestGame.Start(server);
        Assert.Contains("broken", ProfileManager.Player.TestBuckets!);
        Assert.Single(game.Log, line => line.Contains("broken") && line.Contains("are left out"));
        Assert.NotEmpty(ConfigManager.Data.Stores["prop_room"].Items);
    }

    [Fact]
    public void Developers_join_buckets_by_a_setting()
    {
        using var game = new TestGame();
        game.World.Service<Vantorial.Engine.StoredSettings>().Set("debugTestBuckets", "bravo");
        game.SignIn();
        Assert.Equal(["bravo"], ProfileManager.Player.TestBuckets!);
        Assert.Equal("Bravos", ConfigManager.Data.Currencies["honor"].Display!);
    }

    [Fact]
    public void The_server_puts_players_into_buckets_and_follows_their_settings()
    {
        const string name = "TwentyLettersInAName";
        using var game = TestGame.Start();
        Assert.Equal(ErrorReason.PlayerDisplay_ProfanityFilter, game.Refusal(new PlayerDisplayChangeRequest(name)));
        using var server = GameServer.Start(TestContent.Options);
        server.Change(state => state.Rules.TestBuckets["long_names"] = 100);
        using var tested = TestGame.Start(server);
        Assert.Contains("long_names", ProfileManager.Player.TestBuckets!);
        Assert.Null(tested.Refusal(new PlayerDisplayChangeRequest(name)));
    }

    private sealed class Picky : BoardShape, IConfigSetup
    {
        void IConfigSetup.Setup(Data data)
        {
            if (data.Settings.PlayerDisplayMaxLength > 20) throw new KeyNotFoundException("no such name");
        }
    }
}
