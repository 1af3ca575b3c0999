/*
 * Feeds the shared Analytics instance with events and compares what its modules receive. Recorder
 * turns each event into a line of text, and Failing throws when it is told of an error. Modules
 * get nothing before Setup, which delivers what has been queued; the navigation history is kept
 * without any module.
 */
using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Tests.App;

public sealed class AnalyticsTests : TestWorld
{
    private static Analytics Analytics => global::QV.Analytics.Instance;

    [Fact]
    public void Events_are_queued_until_set_up_and_delivered_in_order()
    {
        var (firstParty, thirdParty) = (new Recorder(), new Recorder { ThirdParty = true });
        Analytics.TutorialStep("first");
        Analytics.ScreenView("MainMenu", "gems", "");
        Analytics.Add(firstParty);
        Analytics.Add(thirdParty);
        Analytics.AddScene("Store", "", updateNavigationHistory: true);
        Assert.Empty(firstParty.Events);
        Analytics.Setup();
        // A second call must not deliver the queue again.
        Analytics.Setup();
        // The recorder prints the history as it stands on delivery, not when the screen was
        // viewed. "Store" was added later and still appears, while adding it made no event of its
        // own.
        Assert.Equal(["first", "MainMenu_gems Store"], firstParty.Events);
        Assert.Equal(firstParty.Events, thirdParty.Events);

        Analytics.DisableThirdParties();
        Analytics.TutorialStep("second");
        // The first-party recorder has both queued events and "second"; the other one stays at its
        // two.
        Assert.Equal((3, 2), (firstParty.Events.Count, thirdParty.Events.Count));
        Assert.Same(firstParty, Analytics.GetAnalyticsModule<Recorder>());
        // The recorders are found by their own type, not by AnalyticsModule.
        Assert.Null(Analytics.GetAnalyticsModule<AnalyticsModule>());
    }

    [Fact]
    public void Errors_are_reported_once_and_a_failing_module_does_not_affect_others()
    {
        var recorder = new Recorder();
        // Added ahead of the recorder, so that a delivery which stopped at the exception would
        // leave the recorder empty.
        Analytics.Add(new Failing());
        Analytics.Add(recorder);
        Analytics.Setup();
        World.Log.Warning("no error");
        World.Log.Error("broken\n  at Line 1");
        // The first line of the message becomes the reason and the next one the details, with its
        // two leading spaces. The warning and the exception "broken too" add no event.
        Assert.Equal(["broken:  at Line 1"], recorder.Events);
    }

    [Fact]
    public void The_history_keeps_the_last_ten_steps()
    {
        // No scene has been entered yet, so the press has no screen to belong to and is not kept.
        Analytics.AddButtonPress("early", longPress: false);
        Assert.Empty(Analytics.History.NavigationHistory);
        // Of the eleven scenes "Heroes_0" to "Heroes_10", the first is pushed out.
        for (var i = 0; i < 11; i++) Analytics.AddScene("Heroes", $"{i}", updateNavigationHistory: false);
        Assert.Equal((10, "Heroes_1"), (Analytics.History.SceneHistory.Count, Analytics.History.SceneHistory[0]));
        Analytics.AddScene("MainMenu", "", updateNavigationHistory: false);
        Analytics.AddButtonPress("", longPress: true);
        Analytics.AddButtonPress("buy", longPress: false);
        Assert.Equal(["MainMenu:btn:l", "MainMenu:buy"], Analytics.History.NavigationHistory);
        // The newest press comes first here, unlike in the list above. A press without a name is
        // "notset" here and "btn" there.
        Assert.Equal(["btn:buy|pscreen:MainMenu", "lp:notset|pscreen:MainMenu"], Analytics.History.NavigationButtonHistorySingles());
    }

    [Fact]
    public void Rewards_of_a_battle_are_listed_by_enemy_and_currencies_summed()
    {
        var recorder = new Recorder();
        Analytics.Add(recorder);
        Analytics.Setup();
        ProfileManager.Instance.ApplyUpdate(new() { TeamGroups = [new() { Teams = [new()] }] });
        // Each call makes a new enemy with 10 gold and 1 dust.
        MissionWaveEnemy Enemy() => new() { Rewards = [new("gold", LootItemType.Currency, 10), new("dust", LootItemType.Catalyst, 1)] };
        var start = new StartMissionResponse { MissionWaves = [new() { Enemies = [Enemy(), Enemy()] }] };
        var model = new BattleSceneModel { GameMode = MissionParentType.Region, MissionProvider = start };
        Analytics.BattleMissionRewards(model);
        // A practice battle must report nothing, so the one event below is from the region battle.
        model.GameMode = MissionParentType.Practice;
        Analytics.BattleMissionRewards(model);
        // The dust is listed once for each enemy, while the gold is added up, 10 + 10 = 20, and
        // comes last.
        Assert.Equal(["catalyst dust 1, catalyst dust 1, currency gold 20"], recorder.Events);
    }

    private sealed class Recorder : GameAnalyticsModule
    {
        public List<string> Events { get; } = [];
        public bool ThirdParty { get; init; }

        public override bool IsThirdParty => ThirdParty;
        public override void TutorialStep(string tutorialState) => Events.Add(tutorialState);
        public override void ScreenView(string screenName, string? details, string? detailsTuid, AnalyticsHistory history) =>
            Events.Add(string.Join(' ', history.SceneHistory));
        public override void ClientError(string? reason, string? details) => Events.Add($"{reason}:{details}");
        public override void MissionRewards(StartMissionResponse startMission, Team team, List<Analytics.RewardEntry> rewards) =>
            Events.Add(string.Join(", ", rewards.Select(reward => $"{reward.ItemType} {reward.ItemId} {reward.ItemAmount}")));
    }

    private sealed class Failing : AnalyticsModule
    {
        public override void ClientError(string? reason, string? details) => throw new InvalidOperationException("broken too");
    }
}
