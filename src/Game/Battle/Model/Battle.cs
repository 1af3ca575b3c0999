using QV.Config;

namespace QV;

/// <summary>
/// The state of one battle in progress: both sides, the board, the team's health, and the ledger of all events.
/// It provides values to formulas while it is running.
/// </summary>
public sealed partial class Battle : IExpressionContextProvider
{
    private readonly ExpressionContext _exprContext;
    private readonly VariableStore _exprVars;
    private int _currentWaveIdx = -1;
    private short _lastSkillInstanceId = short.MinValue;

    private readonly BattleContext _game;

    public Data Data => _game.Data;

    /// <summary>The context of the battle's formulas, including its random numbers.</summary>
    public SharedExpressionContext Formulas => Data.SharedExpressionContext;

    public Random Random => Formulas.Random;

    public string MissionInstanceId { get; set; }
    public Mission Mission { get; set; }
    public DateTime StartTime { get; }

    // --- The board

    /// <summary>Size, rules and gems of the mission.</summary>
    public BoardConfig BoardConfig { get; }

    /// <summary>The rules of this battle. Tutorials replace them with changed copies.</summary>
    public Board Board => BoardConfig.Rules;

    /// <summary>Null until the controller has created it.</summary>
    public MatchBoard MatchBoard { get; private set; } = null!;

    public void SetBoard(Board newboard) => BoardConfig.Rules = newboard;

    public void SetMatchBoard(MatchBoard newboard) => MatchBoard = newboard;

    /// <summary>Raised when a formula has changed the charge or the cooldown of the hero's active skill.</summary>
    public event Action<BattleTeamHero>? ChargeSet;

    internal void ReportCharge(BattleTeamHero hero) => ChargeSet?.Invoke(hero);

    // --- The two sides

    /// <summary>The leader first, the helper last.</summary>
    public List<BattleTeamHero> TeamHeroes { get; }

    /// <summary>The team and its proxy.</summary>
    public List<BattleTeamHero> MissionHeroes { get; }

    public List<BattleTeamGambit> TeamGambits { get; }

    /// <summary>Another player's hero, or null.</summary>
    public BattleTeamHero? Helper { get; set; }

    /// <summary>The owner of the skills of the mission, relics and scrolls.</summary>
    public BattleTeamHero MissionProxyHero { get; set; }

    /// <summary>The owner of enemy skills without a living owner.</summary>
    public BattleEnemy MissionProxyEnemy { get; set; }

    public List<BattleWave> Waves { get; set; }
    public int FirstWaveNumber { get; set; }

    /// <summary>Null before the first wave.</summary>
    public BattleWave? CurrentWave { get; private set; }

    /// <summary>Null when there is none.</summary>
    public BattleWave? NextWave => _currentWaveIdx + 1 < Waves.Count ? Waves[_currentWaveIdx + 1] : null;

    /// <summary>-1 before the first wave. A won practice battle sets it to the number of waves, and keeps the last wave.</summary>
    public int CurrentWaveIdx
    {
        get => _currentWaveIdx;
        set
        {
            if (value == _currentWaveIdx) return;
            _currentWaveIdx = value;
            if (value < Waves.Count) CurrentWave = Waves[value];
            else if (value > Waves.Count) _game.World.Log.Warning($"Cannot set wave index:{value}");
        }
    }

    /// <summary>The one that the player has chosen as target, or null.</summary>
    public BattleEnemy? SelectedEnemy { get; set; }

    public List<Profile.Relic> DefenderRelics { get; set; }

    /// <summary>Enemies that skills may summon, by their ids.</summary>
    public Dictionary<string, Enemy> SkillEnemies { get; set; }

    /// <summary>The appearances that skills can give an enemy, by their ids.</summary>
    public Dictionary<string, HeroAsset> SkillHeroAssets { get; set; }

    // --- State. Controller, board and views change it directly.

    /// <summary>Turns taken.</summary>
    public int MoveCount { get; set; }

    public int TurnsWithMultiMatchCount { get; set; }

    /// <summary>The number of times that the player has selected a target.</summary>
    public int ManualTargetCount { get; set; }

    /// <summary>Team-ups of power gems.</summary>
    public int TeamAttackCount { get; set; }

    public int AttemptedContinues { get; set; }
    public long TotalGoldToDrop { get; set; }

    /// <summary>Seconds left for the move.</summary>
    public float MoveClock { get; set; }

    /// <summary>The skills that watch a variable, by its owner and name.</summary>
    public Dictionary<IExpressionContextProvider, Dictionary<string, List<AbstractSkill>>> ExprVarWatchers { get; } = [];

    /// <summary>Numbers the skills of heroes for the ledger.</summary>
    internal short NextSkillInstanceId() => _lastSkillInstanceId++;

    /// <summary>Removes the battle from the context of formulas.</summary>
    public void CleanUp() => _exprContext.Dispose();
}
