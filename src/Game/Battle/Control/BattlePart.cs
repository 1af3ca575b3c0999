using System.Collections;
using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>A part of the control of a battle. It works on the battle and notifies the observers of its controller, which runs its routines.</summary>
internal abstract class BattlePart(BattleController controller)
{
    protected BattleController Controller => controller;
    protected Battle Battle => controller.Battle;
    protected BattleSceneModel Model => controller.Model;
    protected MissionParentType GameMode => controller.GameMode;
    protected BattleWave Wave => Battle.CurrentWave!;

    /// <summary>Null in a battle without a screen, like the views.</summary>
    protected IBattleScene? Scene => controller.Scene;
    protected BattleView? BattleView => controller.BattleView;
    protected BattleTeamView? BattleTeamView => controller.BattleTeamView;

    protected Machine StateMachine => controller.StateMachine;
    protected string ActiveStateName => controller.ActiveStateName;

    protected World World => controller.World;
    protected Clock Clock => controller.World.Clock;
    protected static SharedExpressionContext Formulas => ConfigManager.Data.SharedExpressionContext;

    /// <summary>The random numbers for formulas and everything else in the battle.</summary>
    protected static Random Random => Formulas.Random;

    // The other parts.

    protected SkillResolution Skills => controller.Skills;
    protected SkillTurns SkillTurns => controller.SkillTurns;
    protected SkillActions SkillActions => controller.SkillActions;
    protected SkillEvents SkillEvents => controller.SkillEvents;
    protected MatchScoring Scoring => controller.Scoring;
    protected AttackPlan Attacks => controller.Attacks;
    protected TeamTurn TeamTurn => controller.TeamTurn;
    protected EnemyTurn EnemyTurn => controller.EnemyTurn;
    protected RaidBattle Raid => controller.Raid;
    protected BattleReports Reports => controller.Reports;
    protected WaveFlow Waves => controller.Waves;
    protected BattleEndings Endings => controller.Endings;
    protected MoveWindow Moves => controller.Moves;
    protected TurnFlow Turns => controller.Turns;

    protected IEnumerator NotifyObservers(Func<IBattleControllerObserver, IEnumerator?> tell) => controller.NotifyObservers(tell);

    protected Routine StartRoutine(IEnumerator steps) => controller.StartRoutine(steps);

    protected Routine? StartRoutineFast(IEnumerator steps) => controller.StartRoutineFast(steps);

    protected Routine? Launch(IEnumerator steps, List<Routine> routines) => controller.Launch(steps, routines);

    protected static IEnumerator WaitForAll(List<Routine> routines)
    {
        for (var i = 0; i < routines.Count; i++) yield return routines[i];
    }
}
