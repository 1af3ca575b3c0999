using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The tools for developers in battles of all modes, with their results on the server.</summary>
public sealed class DebugBattleTests : BattleScreenTest
{
    public DebugBattleTests()
    {
        World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);
        // Otherwise the main menu asks about notifications.
        World.Service<StoredSettings>().Set(NotificationManager.PREF_KEY_PUSH_NOTIFICATION, 0);
    }

    [Theory]
    [InlineData(MissionParentType.Region)]
    [InlineData(MissionParentType.RaidBoss)]
    [InlineData(MissionParentType.GuildWar)]
    [InlineData(MissionParentType.Practice)]
    public void Killing_each_wave_ends_a_battle_with_its_results(MissionParentType mode)
    {
        Game.Change(static player => player.Profile.TutorialStates = []);
        Begin(mode);
        var (gold, waves) = (0L, 0);
        while (BattleController.Instance is null || Battle is not { HasBattle: true, ActiveStateName: "End" })
        {
            Until(static () => BattleController.Instance is { HasBattle: true } battle && battle.ActiveStateName is "GamerWaitForFirstMatch" or "End",
                "the turn or the end");
            if (Battle.ActiveStateName == "End") break;
            if (waves++ == 0) gold = Me.Currencies!["gold"].Amount;
            Settle();
            Press("Kill wave");
            Until(static () => !Battle.IsWaitingForMatch, "the end of the wave");
        }
        Assert.Equal(Battle.Battle.Waves.Count, waves);
        // After the end, heroes take no taps.
        var team = Battle.BattleTeamView!;
        team.ClickHero(team.GetTeamHeroView(Battle.Battle.TeamHeroes[0])!);
        Assert.Null(team.PressedHero());
        Until(() => mode switch
        {
            MissionParentType.Region => Me.CompletedMissionMoves?.Count > 0 && Me.Currencies!["gold"].Amount > gold,
            MissionParentType.RaidBoss => Me.RaidBosses!.Single(static boss => boss.ConfigId == Boss).GetState() == Profile.RaidBoss.State.Victory,
            MissionParentType.GuildWar => Me.GuildWars!.Values.Single().CurrentMatch!.MyPlayerKillCount == waves && Shows("VICTORY!"),
            _ => Shows("SKIRMISH VICTORY!"),
        }, "the results");
    }

    [Fact]
    public void The_quick_setup_prepares_the_account_and_wins_the_first_battle()
    {
        Game.Change(static player => player.Profile.TutorialStates = [Config_TutorialConstants.main_1_battle1]);
        Begin(MissionParentType.Region);
        Until(static () => BattleController.Instance is { HasBattle: true, IsWaitingForMatch: true }, "the first turn");
        Assert.False(Shows("Kill wave"));
        var (rank, gems) = (Me.Stats!.Level, Me.Currencies!["gems"].Amount);
        Press("Quick setup");
        Until(static () => Me.CompletedMissionMoves?.Count > 0, "the rewards");
        Assert.Empty(Me.TutorialStates ?? []);
        Assert.True(Me.Stats.Level > rank && Me.Currencies["gems"].Amount >= gems + 100_000);
        Assert.Equal(QuestStatus.Completed, Me.Quests!["four_lamps"].Status);
        Assert.Empty(Me.InboxMessages ?? []);
    }

    [Fact]
    public void The_performance_hunt_measures_with_parts_switched_off_and_ends_the_game()
    {
        Game.Change(static player => player.Profile.TutorialStates = []);
        World.Service<BattleDebugOptions>().MeasuresPerformance = true;
        Begin(MissionParentType.Region);
        Assert.Equal((true, false, false), During("Env w/o DOF"));
        Assert.Equal((false, false, true), During("Partial Hud"));
        Assert.Equal((false, true, false), During("Board"));
        During("Nothing");
        Assert.DoesNotContain(Driver.Below<Camera>(), static camera => camera.IsRunning);
        Driver.Until(() => Game.Log.Contains("Info: the game ends"), "the end");
        var results = Game.Log.Single(static line => line.Contains("PerformanceHunt Results:"));
        Assert.True(results.Split("PerformanceHunt Done").Length == 11, results);

        (bool Stage, bool Board, bool Chrome) During(string scenario)
        {
            Driver.Until(() => Game.Log.Exists(line => line.Contains($"PerformanceHunt New Name='{scenario}'")), scenario);
            var screen = (BattleSceneController)SceneManager.Instance.SceneController!;
            return (screen.StageView.Need<BattleView>().BattleCamera.IsRunning, Battle.BoardRenderController!.BoardCamera!.IsRunning,
                Group.OpacityOf(ChromeManager.Instance.Chrome.ChromeCanvas.Object) > 0);
        }
    }

    [Fact]
    public void A_copied_board_can_be_pasted_into_another_battle()
    {
        Game.Change(static player => player.Profile.TutorialStates = []);
        Begin(MissionParentType.Region);
        Until(static () => BattleController.Instance is { HasBattle: true, IsWaitingForMatch: true }, "the first turn");
        Settle();
        Press("Copy board");
        var copied = World.Service<Clipboard>().Text;
        Assert.Equal(Battle.BoardRenderController!.GetBoardState(rtfColor: false), copied);
        World.Service<Clipboard>().Text = copied.Replace('F', 'W');
        Press("Paste board");
        Assert.Equal(copied.Replace('F', 'W'), Battle.BoardRenderController!.GetBoardState(rtfColor: false));
        World.Service<Clipboard>().Text = "no board";
        Press("Paste board");
        Assert.Equal(copied.Replace('F', 'W'), Battle.BoardRenderController!.GetBoardState(rtfColor: false));
    }

    [Fact]
    public void Players_see_no_tools()
    {
        World.Service<StoredSettings>().Set(DebugOptions.Setting, 0);
        Begin(MissionParentType.Region);
        Until(static () => BattleController.Instance is { HasBattle: true, IsWaitingForMatch: true }, "the first turn");
        Assert.False(Shows("Quick setup") || Shows("Kill wave"));
    }
}
