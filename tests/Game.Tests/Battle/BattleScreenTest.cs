using QV.Config;

namespace QV.Tests;

/// <summary>A base class for tests that play battles on the battle screen.</summary>
public abstract class BattleScreenTest : ScreenTest
{
    protected const string Boss = "raid_paper_dragon";

    protected static BattleController Battle => BattleController.Instance!;

    /// <summary>Opens a battle over the main menu: the first mission, or one against the first opponent of another mode.</summary>
    protected void Begin(MissionParentType mode)
    {
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Settle();
        if (mode == MissionParentType.Region)
            Push(BattleSceneModel.CreateMissionModel(Data.TutorialOverrides.Battle1Mission, helper: null, groupIndex: 0, teamIndex: 0, scrollsList: [],
                randomStart: 0, debug: false));
        else SceneManager.Instance.StartRoutine(mode == MissionParentType.RaidBoss ? DebugBattles.CreateRaidBoss(Boss, Push) : DebugBattles.Create(mode, Push));

        static void Push(SceneModel model) => SceneManager.Instance.PushScene(model);
    }

    /// <summary>Chooses the first helper for a mission. Upper rows are drawn last.</summary>
    protected void ChooseHelper() => Press(Driver.Below<HelperSelectionHeroCard>().MaxBy(static card => card.Transform.Position.Y)!.PlayerNameLabel.Text);

    /// <summary>Waits, and retries requests that have failed.</summary>
    protected void Until(Func<bool> condition, string what) => Driver.Until(() =>
    {
        if (Shows("RETRY")) Press("RETRY");
        else Driver.Pass(0.1);
        return condition();
    }, what);

    /// <summary>Lowers the health of all enemies, and wins the battle.</summary>
    protected void WinBattle()
    {
        WeakenEnemies();
        while (Battle is { } running && running.ActiveStateName != "End") PlayTurn();
        Settle();
    }

    /// <summary>Defeats the team.</summary>
    protected static void LoseBattle() => Battle.StateMachine.Send("gamerLose");

    /// <summary>
    /// Lowers the health of all enemies, and raises that of the team, so that no draw can lose the battle. With their full health, enemies
    /// who heal each other could outlast the team.
    /// </summary>
    protected static void WeakenEnemies()
    {
        var battle = Battle.Battle;
        foreach (var enemy in battle.Waves.SelectMany(static wave => wave.Enemies)) enemy.MaxHealthPoints = enemy.CurrentHealthPoints = 1;
        battle.BonusTeamHealthPoints += 1_000_000;
        battle.CurrentTeamHealthPoints = battle.MaxTeamHealthPoints;
    }

    protected void PlayTurn()
    {
        var board = Battle.BoardRenderController!;
        var moves = new List<PossibleMove>();
        Game.Driver.Until(() =>
        {
            Driver.Pass(0.3);
            return BattleController.Instance is null || Battle.ActiveStateName == "End" || (board.UserInteractionEnabled && Battle.IsWaitingForMatch);
        }, "the turn");
        if (BattleController.Instance is null || Battle.ActiveStateName == "End") return;
        board.SwapController.FindMoves(moves);
        Assert.True(board.MakeMove(moves[0].Start, moves[0].Start + moves[0].Dir.Offset()));
        Driver.Pass(0.1);
    }

    /// <summary>Waits until the battle is in this state, and the board accepts moves if it is the player's turn. It may still be loading.</summary>
    protected void WaitFor(string state) => Game.Driver.Until(() =>
    {
        Driver.Pass(0.3);
        return BattleController.Instance is { } battle && battle.ActiveStateName == state
            && (state != "GamerWaitForFirstMatch" || battle.BoardRenderController!.UserInteractionEnabled);
    }, state);
}
