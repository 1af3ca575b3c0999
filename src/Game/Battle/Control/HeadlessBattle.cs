using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.BC;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// Runs battles without any view, as fast as the turn machine can: every wait ends in the next frame. By default it has its own
/// world, without a server, and the same seed gives the same battle.
/// </summary>
public sealed class HeadlessBattle : IDisposable
{
    /// <summary>
    /// The rate of the game clock while the player doesn't move. A frame is longer than all waits. Higher rates would make the
    /// clock too imprecise for the move window after some thousand battles in the same world.
    /// </summary>
    private const double FastForward = 100;

    /// <summary>The frames after which a battle, or the time between two moves, counts as an endless loop.</summary>
    private const int MostFrames = 20_000, MostFramesOfATurn = 2_000;

    /// <summary>The path of the machine that runs the phases.</summary>
    public const string TurnMachine = "machines/battle/turns";

    /// <summary>The turns after which the player gives up, since both sides can heal more than they are damaged.</summary>
    public const int MostTurns = 150;

    private readonly World _world;
    private readonly Action<double> _advance;
    private readonly bool _hasServer;
    private readonly List<PossibleMove> _moves = new(128);
    private SceneObject? _stage;
    private int _lastMove, _matches;

    /// <summary>Chooses one of the moves that match something.</summary>
    public delegate PossibleMove ChooseMove(HeadlessBattle battle, IReadOnlyList<PossibleMove> moves);

    public BattleController Controller { get; private set; } = null!;
    public Battle Battle => Controller.Battle;
    public BoardRenderController Board => Controller.BoardRenderController!;

    /// <summary>The battle's random numbers, so that random players are reproducible.</summary>
    public static Random Random => ConfigManager.Data.SharedExpressionContext.Random;

    /// <summary>Whether heroes use their charged skills before the first match of a turn.</summary>
    public bool TapsHeroes { get; init; } = true;

    /// <summary>Decides for each charged skill of a hero or gambit whether the player uses it now.</summary>
    public Func<HeadlessBattle, BattleTeamHero, bool> UsesSkill { get; init; } = static (_, _) => true;

    /// <summary>The duration of a turn in seconds, in modes with a clock.</summary>
    public float SecondsPerTurn { get; init; } = 3;

    /// <summary>The number of matches in a turn. Quick players make several before the first one is scored.</summary>
    public int MatchesPerTurn { get; set; } = 1;

    public int Frames { get; private set; }

    /// <summary>The logged errors.</summary>
    public List<string> Errors { get; } = [];

    /// <summary>Null while the battle is running.</summary>
    public bool? IsWon { get; private set; }

    /// <param name="player">The player, whose teams are used.</param>
    public HeadlessBattle(Data data, Player player)
    {
        var time = new ManualTime();
        _world = new(time);
        _advance = seconds =>
        {
            time.Advance(seconds);
            _world.Step();
            _world.EndFrame();
        };
        _world.Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error) Errors.Add(text);
        };
        GameParts.AddTo(_world);
        ConfigManager.Instance.Use(data);
        ProfileManager.Instance.ApplyUpdate(player);
    }

    /// <summary>Plays in a running game, and reports to its server. The game logs the errors.</summary>
    /// <param name="advance">Runs one frame of the given length in seconds.</param>
    public HeadlessBattle(World world, Action<double> advance) => (_world, _advance, _hasServer) = (world, advance, true);

    /// <summary>Makes the battle's world the current one, as models need it.</summary>
    public IDisposable Enter() => _world.Enter();

    /// <summary>Plays a battle to its end.</summary>
    /// <param name="start">Creates the model with its start response.</param>
    /// <returns>Whether the player has won.</returns>
    public bool Play(Func<BattleSceneModel> start, int seed, ChooseMove? choose = null)
    {
        Begin(start, seed);
        while (IsWon is null)
        {
            PlayFrame(choose ?? ChooseBest);
            if (Frames > MostFrames) throw EndlessLoop();
        }
        return IsWon.Value;
    }

    /// <summary>Starts a battle. The player's first turn comes a few frames later.</summary>
    public void Begin(Func<BattleSceneModel> start, int seed)
    {
        using var entered = _world.Enter();
        _stage.Live()?.Destroy();
        _world.EndFrame();
        (IsWon, Frames, _lastMove) = (null, 0, 0);
        ConfigManager.Data.SharedExpressionContext.Random = new(seed);
        _world.Random = new(seed);

        if (!_hasServer) FillBalances();
        var model = start();
        _stage = new SceneObject("battle", layout: false);
        _stage.Add(new Machine { Graph = _world.Service<Assets>().Get<MachineGraph>(TurnMachine) });
        Controller = _stage.Add(new BattleController { NormalTimeScale = FastForward, HasServer = _hasServer });
        if (!_hasServer) Controller.SpendCurrency = Spend;
        Controller.BoardRenderController = new SceneObject("board", _stage, layout: false).Add<BoardRenderController>();
        Controller.CreateBattle(model);
        Controller.StateMachine.Entered += Watch;
        Battle.POWNewGame();

        Controller.StateMachine.Send("Setup");
        Controller.AddObserver(Board);
        Controller.InvokeObservers(observer => observer.SetupWithConfig(Controller.BoardConfig));
        // The board is built in its first frame.
        Step();
        Controller.GameInProgress = true;
        Controller.StartRoutine(Controller.Waves.Begin());
    }

    /// <summary>Runs one frame, and makes a move if it is the player's turn.</summary>
    public void PlayFrame(ChooseMove choose)
    {
        using var entered = _world.Enter();
        Step();
        if (Frames - _lastMove > MostFramesOfATurn) throw EndlessLoop();
        switch (Controller.ActiveStateName)
        {
            case BattlePhase.GamerWaitForFirstMatch when Battle.MoveCount >= MostTurns:
                Controller.StateMachine.Send("gamerLose");
                break;
            case BattlePhase.GamerWaitForFirstMatch when Board.UserInteractionEnabled:
                _matches = 0;
                if (!TapsHeroes || !TapHeroes()) Move(choose);
                break;
            case BattlePhase.GamerWaitForTimeout when _matches >= MatchesPerTurn || !Move(choose):
                Controller.Moves.EndTurn();
                break;
        }
    }

    public void Dispose()
    {
        if (_hasServer) _stage.Live()?.Destroy();
        else _world.Dispose();
    }

    /// <summary>Chooses a team-up of power gems, or else the longest match.</summary>
    public static PossibleMove ChooseBest(HeadlessBattle battle, IReadOnlyList<PossibleMove> moves) =>
        moves.MaxBy(static move => (move.TeamUp ? 100 : 0) + move.Moved.Count + move.Met.Count);

    /// <summary>Runs one frame without a move.</summary>
    public void Step()
    {
        using var entered = _world.Enter();
        // The battle's clocks stop while the player can move, so that moves take no time.
        _world.Clock.Rate = Controller.ActiveStateName is BattlePhase.GamerWaitForFirstMatch or BattlePhase.GamerWaitForTimeout ? 0 : FastForward;
        _advance(Clock.LongestFrame);
        Frames++;
    }

    /// <summary>Fills the balances that recharge between battles.</summary>
    private static void FillBalances()
    {
        var balances = ProfileManager.Player.Currencies!;
        foreach (var (id, currency) in ConfigManager.Data.Currencies)
            if (currency.RechargeRate > 0) balances[id] = new(id, rechargeRate: 0, currency.MaxValue, currency.MaxValue);
    }

    /// <summary>Pays for a skill like the server, from the local balance.</summary>
    private static ThriftServer.ResponseWithErrors<BCSpendResponse> Spend(ThriftServer.Request<BCSpendResponse> request)
    {
        var spend = (BCSpendRequest)request.Message;
        var response = new ThriftServer.ResponseWithErrors<BCSpendResponse>(request);
        if (ProfileManager.Player.Currencies!.GetValueOrDefault(spend.CurrencyId) is { } balance && balance.Amount >= spend.Amount)
        {
            balance.Amount -= spend.Amount;
            response.PayloadBase = new BCSpendResponse(new("", spend.CurrencyId,
                DateTimeUTC.FromDateTime(DebugTimeTravelManager.Instance.GetTargetNowUTC().AddHours(1))));
        }
        else response.MakeError(new(ErrorReason.RequestSpecific, $"the player has less than {spend.Amount} {spend.CurrencyId}"));
        response.Finish();
        return response;
    }

    private bool Move(ChooseMove choose)
    {
        _moves.Clear();
        Board.SwapController.FindMoves(_moves);
        _moves.RemoveAll(move => !Board.SwapController.Accepts(move));
        if (_moves.Count == 0) return false;
        if (_matches == 0 && Battle.MoveClock > 0) Battle.DecrementMoveClock(SecondsPerTurn);
        var move = choose(this, _moves);
        _matches++;
        _lastMove = Frames;
        return Board.MakeMove(move.Start, move.Start + move.Dir.Offset());
    }

    private bool TapHeroes()
    {
        if (!Controller.SkillTurns.TapQueue.IsEmpty) return true;
        foreach (var hero in Battle.TeamHeroes.Concat(Battle.TeamGambits))
            if (!hero.IsKOd && Battle.CanActivate(hero) && UsesSkill(this, hero)) Controller.SkillTurns.HandleHeroSkillTap(hero);
        return !Controller.SkillTurns.TapQueue.IsEmpty;
    }

    private void Watch(MachineState state) => IsWon = state.Name switch
    {
        "Win" or "RaidBossDeath" => true,
        "Lose" or "ModeTimeout" => false,
        _ => IsWon,
    };

    private TimeoutException EndlessLoop() =>
        new($"the battle stays in {Controller.ActiveStateName}, wave {Battle.CurrentWaveIdx}, turn {Battle.MoveCount}\n{string.Join('\n', Errors)}");
}
