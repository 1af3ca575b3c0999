using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Runs one battle: its turns, scoring, attacks and skills. It needs no screen. Views follow it as
/// <see cref="IBattleControllerObserver"/>s, and a state machine on the same object decides the order of the phases.
/// </summary>
public sealed partial class BattleController : Component
{
    private Battle? _battle;
    private BattleSceneModel? _model;
    private BoardConfig? _boardConfig;
    private MachineVariable<float>? _turnTimeout;
    internal int StatesEntered { get; private set; }

    /// <summary>The battle in progress in this world, or null.</summary>
    public static BattleController? Instance => Vantorial.Engine.World.Current.Service<CurrentBattle>().Controller.Live();

    /// <summary>False until the start response has arrived.</summary>
    public bool HasBattle => _battle is not null;

    public Battle Battle
    {
        get => _battle ?? throw new InvalidOperationException("the battle was not created yet");
        set
        {
            if (_battle is not null) _battle.ChargeSet -= SkillTurns.UpdateSkillsCharge;
            _battle = value;
            value.ChargeSet += SkillTurns.UpdateSkillsCharge;
        }
    }

    public BattleSceneModel Model
    {
        get => _model ?? throw new InvalidOperationException("the battle has no model yet");
        set => _model = value;
    }

    public BoardConfig BoardConfig
    {
        get => _boardConfig ?? throw new InvalidOperationException("the battle has no board yet");
        set => _boardConfig = value;
    }

    public MissionParentType GameMode => Model.GameMode;

    private BattleWave Wave => Battle.CurrentWave!;

    /// <summary>Null in a battle without a screen.</summary>
    public IBattleScene? Scene { get; set; }

    // The views that the controller calls directly; null in battles without them.

    public BoardRenderController? BoardRenderController { get; set; }
    public BattleTeamView? BattleTeamView { get; set; }
    public BattleView? BattleView { get; set; }

    /// <summary>Runs the phases, see <c>content/machines/battle/turns.xml</c>.</summary>
    public Machine StateMachine { get; private set; } = null!;

    public string ActiveStateName => StateMachine.StateName;

    /// <summary>Whether the battle has started. Stays true until the scene ends.</summary>
    public bool Running { get; set; }

    /// <summary>Whether the battle is neither won nor lost yet. The pause menu opens only then.</summary>
    public bool GameInProgress { get; set; }

    /// <summary>The game time at which the move window closes.</summary>
    public float TurnTimeout
    {
        get => _turnTimeout!.Value;
        set => _turnTimeout!.Value = value;
    }

    /// <summary>The random numbers for formulas and everything else in the battle.</summary>
    private static Random Random => ConfigManager.Data.SharedExpressionContext.Random;

    private static SharedExpressionContext Formulas => ConfigManager.Data.SharedExpressionContext;

    /// <summary>Creates the battle from a start response. The board's controller must exist already.</summary>
    public void CreateBattle(BattleSceneModel model)
    {
        Model = model;
        Battle = Battle.CreateBattle(model.Mission, model);
        Battle.ResetTurnStats();
        BoardConfig = Battle.BoardConfig;
        HeroSkills = LegacySkillEffectHandler.CreateHeroSkillsHandler(Battle, BoardRenderController!);
        EnemySkills = LegacySkillEffectHandler.CreateEnemySkillsHandler(Battle, BoardRenderController!);
    }

    public bool TurnLimitExists() => Battle.Mission.TurnLimit != 0;

    /// <summary>Returns the remaining seconds, in modes with a move clock.</summary>
    public float MoveClock() => Battle.MoveClock;

    protected override void OnCreated()
    {
        var current = World.Service<CurrentBattle>();
        if (current.Controller.IsAlive()) World.Log.Error("Multiple BattleController Instances present.");
        current.Controller = this;
        StateMachine = Object.Need<Machine>();
        StateMachine.BindMachineVar(ref _turnTimeout, "turnTimeout");
        StateMachine.Entered += _ => StatesEntered++;
    }

    protected override void OnDestroyed()
    {
        _battle?.CleanUp();
        var current = World.Service<CurrentBattle>();
        if (ReferenceEquals(current.Controller, this)) current.Controller = null;
    }

    private static IEnumerator WaitForAll(List<Routine> routines)
    {
        for (var i = 0; i < routines.Count; i++) yield return routines[i];
    }

    private sealed class CurrentBattle
    {
        public BattleController? Controller { get; set; }
    }
}
