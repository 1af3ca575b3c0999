using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class DungeonQuestTests : BattleScreenTest
{
    private const string Dungeon = "prop_cellar";

    private static List<string> Missions => Data.DungeonQuestMissionIdsLookup[Dungeon].MissionIds;

    private TableRect Table => Driver.Below<TableRect>().Single();

    public DungeonQuestTests() => Data.DungeonQuests[Dungeon].Gate2 = null;

    [Fact]
    public void A_mission_is_played_from_its_row_and_pays_its_first_victory_once()
    {
        Game.Change(player => player.Stats.Level = 10);
        Open(new ActivityMapModel());
        Open(new DungeonQuestSceneModel(Dungeon));
        for (var victory = 1; victory <= 2; victory++)
        {
            Press("Mind the Step");
            ChooseHelper();
            Press("BATTLE");
            WaitFor("GamerWaitForFirstMatch");
            WinBattle();
            Driver.Until(() => ((MissionSuccessSceneController)SceneManager.Instance.SceneController!).AnimationComplete, "the end of the reveal");
            Press("CONTINUE");
            Assert.Equal(Scene.DungeonQuest, SceneManager.Instance.CurrentScene);
        }
        // The first victory pays two keys, and any victory can pay one.
        Assert.InRange(Me.Currencies!["wardrobe_keys"].Amount, 2, 4);
        Assert.True(Data.Missions[Missions[1]].IsUnlocked());
    }

    [Fact]
    public void A_mission_that_closes_during_the_preparation_costs_nothing()
    {
        Game.Change(player => player.Stats.Level = 10);
        Open(new ActivityMapModel());
        Open(new DungeonQuestSceneModel(Dungeon));
        Press("Mind the Step");
        ChooseHelper();
        Game.Server.Change(state => state.Config.DungeonQuests[Dungeon].Gate2 = new() { Rank = new() { Unlock = 99 } });
        // The server explains it, in the player's language.
        LocalizationManager.ActiveLanguage = "German";
        Press("BATTLE");
        Driver.Until(() => Shows("Vorsicht, Stufe: jetzt geschlossen."), "the reason");
        Press("OK");
        Assert.Equal((Scene.DungeonQuest, 30), (SceneManager.Instance.CurrentScene, Me.Currencies!["stamina"].Amount));
    }

    [Fact]
    public void A_victory_opens_the_next_mission_and_only_that()
    {
        Win(Missions[0], moves: 1);
        Assert.Equal([true, true, false], Missions.Take(3).Select(id => Data.Missions[id].IsUnlocked()));
        Game.Change(player => player.Stats.Level = 10);
        Assert.Null(Game.Refusal(new StartMissionRequest(Missions[1]) { TeamIndex = 0, GroupIndex = 0 }));
        Assert.Equal(ErrorReason.RequestSpecific, Game.Refusal(new StartMissionRequest(Missions[2]) { TeamIndex = 0, GroupIndex = 0 }));
    }

    [Fact]
    public void A_mission_that_can_be_played_only_once_is_closed_after_its_victory()
    {
        Data.Missions[Missions[0]].NonReplayable = true;
        Win(Missions[0], moves: 1);
        Open(new ActivityMapModel());
        Open(new DungeonQuestSceneModel(Dungeon));
        Press("Mind the Step");
        Assert.True(Shows("Mind the Step is closed now."));
    }

    /// <summary>The content can be newer than the game.</summary>
    [Fact]
    public void The_banner_shows_another_stage_if_the_game_lacks_that_of_the_dungeon()
    {
        Data.Assets["stages/prop_cellar"].AssetPath = "stages/new";
        Open(new ActivityMapModel());
        Open(new DungeonQuestSceneModel(Dungeon));
        Driver.Until(() => Driver.Below<StageWindow>().Single().Object.GetAllBelow<AsyncImage>().Any(), "a stage");
    }

    /// <summary>Its screen also closes then.</summary>
    [Fact]
    public void A_dungeon_that_names_an_event_is_only_open_during_it()
    {
        Data.DungeonQuests[Dungeon].Gate2 = new() { Operator = new(GateOp.OR, [During("later", 1000, 2000), new() { NoOp = new() }]) };
        Assert.False(Data.Missions[Missions[0]].IsUnlocked());
    }

    [Fact]
    public void A_dungeon_appears_on_the_open_map_when_its_event_begins()
    {
        Data.DungeonQuests[Dungeon].Gate2 = During("soon", begins: 10, ends: 1000);
        Open(new ActivityMapModel());
        Assert.False(Shows("The Prop Cellar"));
        var map = Driver.Below<ScrollView>().Single();
        map.VerticalNormalizedPosition = 0;
        var place = map.Content.AnchoredPosition.Y;
        Driver.Pass(20);
        Assert.True(Shows("The Prop Cellar"));
        Assert.Equal(place, map.Content.AnchoredPosition.Y, tolerance: 1);
    }

    [Fact]
    public void The_map_can_be_scrolled_to_its_last_activity()
    {
        Open(new ActivityMapModel());
        var map = Driver.Below<ScrollView>().Single();
        map.VerticalNormalizedPosition = 0;
        Driver.Pass(0.1);
        var last = Driver.Below<ActivityMapTotemButton>().Min(button => button.Rect.ToSpaceOf(map.Transform, new(button.Rect.Box.Min, 0)).Y);
        Assert.True(last >= map.Rect.Box.Min.Y, $"the map ends {map.Rect.Box.Min.Y - last:0} units too early");
    }

    [Fact]
    public void The_screen_follows_the_phases_of_the_event_and_closes_after_it()
    {
        Data.Events["short"] = new("short", At(-5), At(10), At(20), At(30), 0, "");
        Data.DungeonQuests[Dungeon].Gate2 = new() { Event = new(["short"], EventPhases.PreviewMainRecap) };
        Open(new ActivityMapModel());
        Open(new DungeonQuestSceneModel(Dungeon));
        Assert.False(Shows("PLAY"));
        Driver.Pass(10);
        Assert.True(Shows("PLAY"));
        Driver.Pass(10);
        Assert.False(Shows("PLAY"));
        Assert.True(Shows("Dungeon Closed"));
        Driver.Pass(10);
        Settle();
        Assert.Equal(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_way_to_a_battle_closes_with_its_dungeon(bool hasAlly)
    {
        Data.DungeonQuests[Dungeon].Gate2 = During("short", begins: -5, ends: 10);
        Open(new ActivityMapModel());
        Open(new DungeonQuestSceneModel(Dungeon));
        Open(new HelperSelectionModel(Missions[0]));
        if (hasAlly) Open(new BattlePreparationSceneModel(Missions[0]));
        Driver.Pass(11);
        Settle();
        Assert.Equal(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_way_to_a_battle_closes_as_soon_as_the_player_returns_after_the_event()
    {
        Data.DungeonQuests[Dungeon].Gate2 = During("short", begins: -5, ends: 100);
        Open(new ActivityMapModel());
        Open(new BattlePreparationSceneModel(Missions[0]));
        Game.Sleep(TimeSpan.FromHours(1));
        for (var frame = 0; frame < 2; frame++) World.Run();
        Assert.True(SceneManager.Instance.ProcessingPendingSceneRecords);
        Settle();
        Assert.Equal(Scene.ActivityMap, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_first_visit_brings_the_next_mission_into_view_and_later_ones_the_last_position()
    {
        foreach (var id in Missions.Take(6)) Win(id, moves: 1);
        var model = new DungeonQuestSceneModel(Dungeon);
        Open(new ActivityMapModel());
        Open(model);
        Assert.Contains(new(1, 6), Table.VisibleIndexPaths(includeOffscreen: false, fullyContained: true));
        Table.VerticalNormalizedPosition = 1;
        Open(NavigationUtil.Need("Settings"));
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal(1, Table.VerticalNormalizedPosition, 3);
    }

    [Theory]
    [InlineData(0, "RewardActive")]
    [InlineData(1, "RegularActive")]
    [InlineData(2, "RewardDisabled")]
    public void A_row_has_one_layout_for_the_state_of_its_mission(int mission, string state)
    {
        if (mission > 0) Win(Missions[0], moves: 100);
        Open(new DungeonQuestSceneModel(Dungeon));
        var row = Table.ItemAt(1, mission == 1 ? 0 : mission)!;
        Assert.Equal(state, $"{row.GetAllBelow<DungeonQuestMissionRowState>().Single().Shown}");
        Assert.Equal(state.StartsWith("Reward", StringComparison.Ordinal) ? 1 : 0, row.GetAllBelow<ItemCard>().Count);
    }

    private void Win(string mission, int moves) => Game.Change(player => (player.Profile.CompletedMissionMoves ??= [])[mission] = moves);

    /// <summary>A time for a schedule, in seconds from now.</summary>
    private static DateTimeUTC At(double seconds)
    {
        var moment = DateTimeUTC.FromDateTime(ServerTimeManager.Instance.GetUTC().AddSeconds(seconds));
        moment.Unix /= 1000;
        return moment;
    }
}
