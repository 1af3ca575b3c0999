using QV.Config;
using QV.Protocol;
using QV.Server;
using SkiaSharp;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class DebugScreenTests : ScreenTest
{
    /// <summary>Buttons that end or restart the game, go on until somebody touches the screen, waste memory or log an error on purpose.</summary>
    private static readonly string[] LastOnes =
    [
        "Crash Me", "Leak Texture per frame", "Thrash", "Force Exception", "Reset Playtest Game State", "Force Resting", "Force Inactive", "Fresh Install",
        "PopupForcedUpdate", "Reset Account", "1 second", "5 seconds", "10 seconds", "30 seconds", "60 seconds",
    ];

    private static DebugScreenModalController Page => (DebugScreenModalController)ModalManager.Instance.ModalController!;

    public DebugScreenTests() => World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);

    private void OpenPage(string category = "")
    {
        ModalManager.Instance.PushModal(new DebugScreenModel { FocusedCategory = category });
        Settle();
    }

    [Fact]
    public void Every_button_works_for_a_new_player()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage();
        var controls = Page.Controls.Select(static (control, index) => (control.Category, control.ButtonText, Index: index)).ToList();
        Assert.True(controls.Count > 200);
        foreach (var (category, text, index) in controls.Where(static control => !Array.Exists(LastOnes, control.ButtonText.StartsWith)))
        {
            var errors = Game.Errors().Count;
            if (ModalManager.Instance.ModalController is not DebugScreenModalController) OpenPage();
            if (Page.Model.FocusedCategory != category) Page.OnCategoryButtonPressed(category);
            var buttons = Page.Controls[index].Object.GetAllBelow<DarkenButton>(inactiveToo: true);
            for (var button = 0; button < buttons.Count; button++)
            {
                if (!Page.IsAlive()) OpenPage(category);
                Page.Controls[index].Object.GetAllBelow<DarkenButton>(inactiveToo: true)[button].SimulateClick(trackAnalytics: false);
                Settle();
                CloseAll();
            }
            Assert.True(Game.Errors().Count == errors, $"{category}: {text}\n{string.Join('\n', Game.Errors().Skip(errors))}");
        }
    }

    [Fact]
    public void Each_amount_is_given()
    {
        const string category = "IAP & Currencies 💸";
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage(category);
        foreach (var control in Page.Controls.Where(static control => control.Category == category).ToList())
        {
            if (control.Object.GetBelow<InputField>(inactiveToo: true) is not { } field) continue;
            var balances = Me.Currencies!.Values.Sum(static currency => currency.Amount);
            field.Text = "1";
            control.Object.NeedBelow<DarkenButton>(inactiveToo: true).SimulateClick(trackAnalytics: false);
            Settle();
            Assert.True(Me.Currencies!.Values.Sum(static currency => currency.Amount) == balances + 1, control.ButtonText);
        }
    }

    [Fact]
    public void A_delay_of_a_minute_ends_at_once_when_it_is_switched_off()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Simulate latency");
        Press("60 seconds");
        var start = DateTime.UtcNow;
        Press("None");
        Game.Poll();
        Assert.True(DateTime.UtcNow - start < TimeSpan.FromSeconds(50));
    }

    [Fact]
    public void A_simulated_popup_appears_once_and_the_game_goes_on()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Simulate errors");
        Press("PopupMaintenanceMessage");
        Assert.True(PopupManager.Instance.PopupIsActive);
        Press("TRY AGAIN");
        Assert.False(PopupManager.Instance.PopupIsActive);
        Game.Poll();
    }

    [Fact]
    public void The_pages_of_heroes_and_catalysts_are_saved_as_pictures_without_background()
    {
        Open(NavigationUtil.Need("MainMenu"));
        Open(HeroDetailsSceneModel.ForTeam(0, 0, Me.LeaderHeroId!));
        Capture("Capture Hero Snapshot", $"Heroes/{Me.Heroes![Me.LeaderHeroId!].ConfigHeroId}.png");
        var catalyst = Data.Catalysts.Keys.First();
        Open(new CatalystDetailsModel(catalyst));
        Capture("Capture Catalyst Snapshot", $"Catalysts/{catalyst}.png");

        void Capture(string button, string file)
        {
            OpenPage("Heroes & Gear ⚔");
            Press(button);
            CloseAll();
            using var picture = SKBitmap.Decode(Path.Combine(World.Service<Device>().DesktopFolder, file));
            var painted = picture.Pixels.Count(static pixel => pixel.Alpha > 0) / (double)picture.Pixels.Length;
            Assert.InRange(painted, 0.1, 0.99);
        }
    }

    [Fact]
    public void The_notice_about_a_new_version_appears_at_once_and_stays()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Simulate errors");
        Press("PopupForcedUpdate");
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal("New version", ((AlertViewPopupController)PopupManager.Instance.PopupController!).Model.HeaderText);
            Press("UPDATE");
        }
    }

    [Fact]
    public void A_dangerous_button_asks_first()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("IAP & Currencies 💸");
        Press("Deplete Stamina ⚡");
        Press("CANCEL");
        Assert.NotEqual(0, Game.AmountOf("stamina"));
        Press("Deplete Stamina ⚡");
        Press("OK");
        Assert.Equal((0, "IAP & Currencies 💸"), (Game.AmountOf("stamina"), Page.Model.FocusedCategory));
    }

    [Fact]
    public void A_dangerous_button_that_a_search_has_found_works_too()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage();
        Page.InputField.Text = "deplete stamina";
        Page.OnSearchPressed();
        Press("Deplete Stamina ⚡");
        Press("OK");
        Assert.Equal(0, Game.AmountOf("stamina"));
    }

    [Fact]
    public void Test_conditions_are_listed_with_failures_first()
    {
        var tests = Data.TestGates!;
        tests[1].Result = !tests[1].Result;
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Misc 🐰");
        Press("Test Gates");
        var rows = Driver.Below<TestGatesView>().Single().List.Children.Select(static row => row.Need<Label>().Text).ToList();
        Assert.Equal(tests.Count, rows.Count);
        var (id, expected) = (tests[1].Gates, tests[1].Result);
        Assert.StartsWith($"3: {id}\nwant: {expected} got: <color=#ff8a7a>{!expected}</color> got.server: {tests[1].ResultServer}\n", rows[0]);
        Assert.StartsWith($"2: {tests[0].Gates}\n", rows[1]);
        Assert.Single(rows, static row => row.Contains("FAIL"));
    }

    [Fact]
    public void The_page_leaves_no_objects_behind()
    {
        const int Rounds = 30;
        Open(NavigationUtil.Need("MainMenu"));
        Visit();
        var objects = Count();
        for (var round = 0; round < Rounds; round++) Visit();
        Assert.Equal(objects, Count());

        void Visit()
        {
            OpenPage("Misc 🐰");
            ModalManager.Instance.PopModal();
            Settle();
        }

        // The pools of cards are filled in the background.
        int Count() => World.Scenes.Sum(static scene => CountBelow(scene.Root)) - CountBelow(ChromeManager.Instance.Cards.Object);

        static int CountBelow(SceneObject root) => root.GetAllBelow<Transform>(inactiveToo: true).Count;
    }

    [Fact]
    public void Stored_settings_are_logged_with_their_values_and_defaults()
    {
        World.Service<StoredSettings>().Set("debugWaveIndex", 2);
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Misc 🐰");
        Press("Log Stored Settings");
        Assert.Contains("Info: debugWaveIndex (number): \"2\", by default \"0\"", Game.Log);
        Assert.Contains("Info: debugTestBuckets (text): \"\", by default \"\"", Game.Log);
        Assert.Equal(12, Game.Log.Count(static line => line.Contains(", by default \"")));
    }

    [Fact]
    public void The_report_about_guild_wars_includes_those_that_will_never_return()
    {
        var war = Data.GuildWarActivities.Values.First();
        During("over", begins: -200, ends: -100);
        war.EventIds = ["over"];
        Me.GuildWars = new() { [war.GuildWarActivityId] = new() { ActivityId = war.GuildWarActivityId } };
        Assert.Contains($"\t{war.GuildWarActivityId}\n", DebugGuildWarData.DescribeStates());
    }

    [Fact]
    public void All_upcoming_guild_wars_are_reset_one_after_the_other()
    {
        During("soon", begins: 3000, ends: 4000);
        Me.GuildWars = [];
        foreach (var war in Data.GuildWarActivities.Values)
        {
            war.EventIds = ["soon"];
            Me.GuildWars[war.GuildWarActivityId] = new() { ActivityId = war.GuildWarActivityId };
        }
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Guild War");
        Press("Reset All Upcoming Seasons");
        Press("OK");
        foreach (var war in Data.GuildWarActivities.Keys) Assert.Contains($"Warning: {war}", Game.Log);
    }

    [Fact]
    public void Raid_bosses_show_their_ids_in_place_of_their_names()
    {
        Game.Change(static player => RaidSpawns.Spawn(player, "raid_paper_dragon", level: 0));
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("Time/Language 🕰");
        Press("Show ID for Name/Display");
        Open(NavigationUtil.Need("RaidBossList/paper_dragon"));
        Assert.True(Shows(Me.RaidBosses!.Single().Id));
    }

    [Fact]
    public void All_texts_fit_onto_their_buttons()
    {
        Me.GuildWars = [];
        foreach (var war in Data.GuildWarActivities.Keys) Me.GuildWars[war] = new() { ActivityId = war };
        World.Service<DebugHistory>().RecentButtons.Add(("Memory", "Thrash MainMenu/ActivityMap scene loading"));
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage();
        foreach (var category in Page.Controls.Select(static control => control.Category).Distinct().ToList())
        {
            Page.OnCategoryButtonPressed(category);
            Settle();
            foreach (var label in Page.ButtonsGroup.GetAllBelow<DarkenButton>().SelectMany(static button => button.Object.GetAllBelow<Label>()))
                Assert.True(label.FitsText, $"{category}: {label.Text}");
        }
    }

    [Fact]
    public void A_search_finds_buttons_of_all_categories()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage();
        Page.InputField.Text = "gEMs";
        Press("SEARCH");
        Assert.True(Shows("Give 100 Gems 💎") && Shows("Give Gems Pass 💎") && !Shows("Give Heroes"));
        Page.InputField.Text = "pudding";
        Press("SEARCH");
        Assert.True(Shows("Nothing here."));
        Page.InputField.Text = " ";
        Settle();
        Assert.True(Shows("Quests"));
    }

    [Fact]
    public void Used_buttons_are_offered_again()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage("IAP & Currencies 💸");
        Press("Give 100 Gems 💎");
        Press("Give 100 Gems 💎");
        ModalManager.Instance.PopModal();
        Settle();
        OpenPage("RECENT DEBUG 👾");
        var gems = Game.AmountOf("gems");
        Press("Give 100 Gems 💎");
        Assert.Equal(gems + 100, Game.AmountOf("gems"));
        Assert.Single(Page.Controls, static control => control is { Category: "RECENT DEBUG 👾", ButtonText: "Give 100 Gems 💎" });
    }

    [Fact]
    public void Quick_setup_opens_everything_and_a_mission_can_start()
    {
        Open(NavigationUtil.Need("MainMenu"));
        OpenPage();
        Press("Quick Set Up 🧙");
        Driver.Until(() => Me.GetCurrency("gems")!.Amount >= 100_000, "the gems");
        Assert.Equal(Data.PlayerLevelCurve.Count - 1, Me.Stats!.Level);
        var mission = Data.TutorialOverrides.Battle1Mission;
        Assert.Null(Game.Refusal(new QV.Protocol.StartMissionRequest { MissionId = mission }));
    }

    [Fact]
    public void A_reset_account_starts_again_as_somebody_new()
    {
        Open(NavigationUtil.Need("MainMenu"));
        var former = Me.BasicInfo!.GamerId;
        OpenPage("Player (You) 🤓");
        Press("Reset Account");
        Press("OK");
        Driver.Until(() => Shows("Press Ok to restart game."), "the end of the reset");
        Press("OK");
        Driver.Until(() => Me.BasicInfo!.GamerId != former, "the new player");
    }

    [Fact]
    public void A_running_game_travels_by_a_day_without_a_time_in_between()
    {
        Open(NavigationUtil.Need("MainMenu"));
        Open(new DebugTimeTravelModel());
        var travel = DebugTimeTravelManager.Instance;
        travel.StartTimeTravelUtc(World.Clock.UtcNow);
        Press("+24:00");
        Driver.Until(() =>
        {
            var hours = (ServerTimeManager.Instance.GetUTC() - World.Clock.UtcNow).TotalHours;
            Assert.True(Math.Abs(hours) < 0.1 || Math.Abs(hours - 24) < 0.1, $"the clock is {hours} hours ahead");
            return hours > 1;
        }, "the next day");
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void Only_developers_see_the_clock_of_time_travel(int setting)
    {
        World.Service<StoredSettings>().Set(DebugOptions.Setting, setting);
        Open(NavigationUtil.Need("MainMenu"));
        DebugTimeTravelManager.Instance.StartTimeTravelUtc(World.Clock.UtcNow);
        Driver.Pass(2);
        Assert.Equal(setting == 1, Driver.Below<Label>().Any(static label => label.Text.EndsWith("UTC - Solo", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_journey_of_half_a_minute_is_not_taken_for_a_delay()
    {
        var travel = DebugTimeTravelManager.Instance;
        travel.StartTimeTravelUtc(World.Clock.UtcNow.AddSeconds(30));
        var sync = travel.StartRoutine(travel.SyncWithServer());
        Driver.Until(() => sync.Ended, "the answer");
        Assert.InRange((ServerTimeManager.Instance.GetUTC() - World.Clock.UtcNow).TotalSeconds, 29, 31);
    }

    [Fact]
    public void Shelves_errands_and_events_follow_to_the_next_day_within_two_seconds()
    {
        const string Errand = "daily_gems", Offer = "purse";
        foreach (var quest in (string[])["first_light", "four_lamps"])
        {
            Game.Change(player => player.Quests[quest].Progress = player.Game.Config.Quests[quest].Quantity);
            Game.Send(new QuestClaimRequest(quest));
        }
        Game.Change(static player => player.Quests[Errand].Progress = 7);
        Game.Send(new PurchaseOfferRequest(Offer, OfferType.Card));
        var tomorrow = During("tomorrow", begins: 20 * 3600, ends: 30 * 3600);
        Open(NavigationUtil.Need("MainMenu"));
        Open(new DebugTimeTravelModel());
        DebugTimeTravelManager.Instance.StartTimeTravelUtc(World.Clock.UtcNow);
        Assert.Equal((7, 0, false), State());

        World.Tap(Driver.Below<Label>().Single(static label => label.Text == "+24:00").Object);
        var start = World.Clock.RealTime;
        Driver.Until(() => State() == (0, 1, true), "the next day");
        Assert.InRange(World.Clock.RealTime - start, 0, 2);

        (long Progress, int Stock, bool IsOn) State() =>
            (Me.Quests![Errand].Progress, Data.CardOffers[Offer].GetAvailableInventory(Me), UnlockUtils.HandleGate(tomorrow, forUnlock: false));
    }

    [Fact]
    public void Nothing_leads_players_to_the_page()
    {
        World.Service<StoredSettings>().Set(DebugOptions.Setting, 0);
        Assert.Null(NavigationUtil.ModelForSceneLocation("DebugScreen"));
        World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);
        Assert.NotNull(NavigationUtil.ModelForSceneLocation("DebugScreen"));
    }

    /// <summary>Confirms questions, and closes whatever else has opened.</summary>
    private void CloseAll()
    {
        if (ModalManager.Instance.ModalController is AlertViewModalController) Press("OK");
        while (PopupManager.Instance.PopupController is AlertViewPopupController { Model.ButtonInfo: [var answer, ..] })
        {
            answer.OnClickAction!(answer.Param);
            Settle();
        }
        if (ModalManager.Instance.ModalController is DebugScreenModalController && SceneManager.Instance.CurrentScene == Scene.MainMenu) return;
        ModalManager.Instance.ClearAllModals();
        if (SceneManager.Instance.CurrentScene != Scene.MainMenu) SceneManager.Instance.LoadSceneRecordStack([new(NavigationUtil.Need("MainMenu"))]);
        Settle();
    }
}
