using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The player's board: it owns the gems of a battle, turns touches into moves, and resolves the moves step by step. It
/// needs no screen; without views, it works the same without delays.
/// </summary>
public sealed partial class BoardRenderController : Component, IBattleControllerObserver, IUpdate
{
    private const float DimTime = 0.05f;

    private readonly Dictionary<SceneObject, ObjectPool> _objPools = [];
    private bool _controllerStarted, _hasConfiguredBoard;
    private SceneObject? _poolRoots;
    private BattleTeamView? _teamView;

    [Set] public Camera? BoardCamera { get; set; }

    /// <summary>Renders the effects above the board.</summary>
    [Set] public Camera? BoardOverlayCamera { get; set; }

    [Set] public BoardTouchInput? TouchInput { get; set; }
    [Set] public BattleAudio? BattleAudio { get; set; }

    [Set] public SceneObject? ComboTextBackground { get; set; }
    [Set] public SceneObject? BoardDustTemplate { get; set; }
    [Set] public SceneObject? BoardTextTemplate { get; set; }
    [Set] public SceneObject? SkillAnnounceTemplate { get; set; }

    /// <summary>Draws the gems; found on this object or below it. To set another one, do it before the board is configured.</summary>
    public IGemBoardRenderer RenderBoard { get; set; } = new EmptyGemBoardRenderer();

    /// <summary>Plays the effects around them; found in the same way.</summary>
    public IBoardFxController FxController { get; set; } = new EmptyBoardFxController();

    public BoardConfig? BoardConfig { get; private set; }
    public MatchBoard MatchBoard { get; private set; } = null!;
    public BoardMatcher BoardMatcher { get; private set; } = null!;
    public BoardSwapController SwapController { get; private set; } = null!;
    public BoardEventQueue EventQueue { get; private set; } = null!;

    /// <summary>Whether the player may move gems now.</summary>
    public bool UserInteractionEnabled { get; private set; }

    /// <summary>The row of hero cards, or null without a screen.</summary>
    public BattleTeamView? TeamView => _teamView.Live() ?? (_teamView = Controller.GetControllerObserverComponent<BattleTeamView>());

    private static BattleController Controller => BattleController.Instance.Live() ?? throw new InvalidOperationException("the board belongs to no battle");
    private static Battle Battle => Controller.Battle;
    private static Data Data => ConfigManager.Data;
    private Board Rules => MatchBoard.BoardConfig.Rules;

    /// <summary>Whether the battle has a screen. Without one, it doesn't wait for visual effects.</summary>
    private bool HasScreen => RenderBoard is not EmptyGemBoardRenderer;

    // --- Set-up

    /// <summary>Builds the board as soon as it is configured and its first frame has started.</summary>
    public void SetupWithConfig(BoardConfig config)
    {
        BoardConfig = config;
        if (_controllerStarted) ConfigureBoard(config);
        if (!HasMoveClock && MoveClockRegion.Live() is { } region) region.Object.Active = false;
    }

    /// <summary>Builds the board, once.</summary>
    public void ConfigureBoard(BoardConfig config)
    {
        if (_hasConfiguredBoard) return;
        _hasConfiguredBoard = true;
        BoardConfig = config;
        RenderBoard.ClampBoardDimensions(config);
        MatchBoard = new(config);
        BoardMatcher = new(MatchBoard);
        SwapController = new(MatchBoard);
        Controller.Moves.SetMatchBoard(MatchBoard);
        DelayBetweenCollapse = (float)Rules.DelayBetweenCollapse;

        RenderBoard.BindBoard(MatchBoard);
        RenderBoard.Init();
        FxController.Configure(RenderBoard, BoardDustTemplate, BoardTextTemplate, BoardCamera, BoardOverlayCamera);
        FillBoard();
        RenderBoard.PlaceAllGems();
        RenderBoard.PrepareForDropOn(2, 0.25f);
        if (!UserInteractionEnabled) DimBoard(DimTime);
    }

    protected override void OnCreated()
    {
        EventQueue = new(Clock);
        if (Object.GetBelow<IGemBoardRenderer>(inactiveToo: true) is { } renderer) RenderBoard = renderer;
        if (Object.GetBelow<IBoardFxController>(inactiveToo: true) is { } effects) FxController = effects;
    }

    protected override void OnFirstFrame()
    {
        FxController.CreateComboTextBackground(ComboTextBackground);
        FxController.BattleAudio = BattleAudio;
        SetupPools();
        FindTimeBar();
        _controllerStarted = true;
        if (BoardConfig is { } config) ConfigureBoard(config);
        StartRoutineFast(DisableUserInteraction());
        DimBoard(DimTime);
        if (TouchInput.Live() is not { } touches) return;
        (touches.RenderCamera, touches.Board) = (BoardCamera, RenderBoard.Object);
        touches.PointerDown += UpdateTouchBegan;
        touches.PointerUp += UpdateTouchEnded;
        touches.Dragged += UpdateTouchMoved;
    }

    protected override void OnDestroyed()
    {
        foreach (var pool in _objPools.Values) pool.Destroy();
        _objPools.Clear();
        if (TouchInput.Live() is not { } touches) return;
        touches.PointerDown -= UpdateTouchBegan;
        touches.PointerUp -= UpdateTouchEnded;
        touches.Dragged -= UpdateTouchMoved;
    }

    public void Update()
    {
        UpdateTimeBar();
        if (UserInteractionEnabled && HasMoveClock) Battle.DecrementMoveClock(Clock.Delta);
    }

    private void FillBoard()
    {
        if (!SwapController.FillPlayableBoard()) World.Log.Warning("no board with a move could be found for the rules of this battle");
    }

    // --- Pools of effects

    private void SetupPools()
    {
        if (!HasScreen) return;
        _poolRoots = new SceneObject("Object Pools", Object);
        foreach (var templates in new[] { StoreFX, FlyFX, SwipeFX, SweepFX, HintFX, HintArrowFX, LockFX, CollapseSuckFX }) SetupPool(templates, 0);
        SetupPool(BoardDustTemplate, 0);
        SetupPool(SkillAnnounceTemplate, 0);
    }

    public void SetupPool(AffinityFXTemplate[] templates, int count)
    {
        foreach (var entry in templates) SetupPool(entry.Template.Live()?.Object, count);
    }

    public void SetupPool(SceneObject? template, int count)
    {
        if (template.Live() is not { } original || _objPools.ContainsKey(original)) return;
        var pool = new ObjectPool(original, count, new SceneObject($"ObjectPool:{original.Name}", _poolRoots));
        original.Get<PoolableObject>()?.SetPool(pool, setIsTemplate: true);
        _objPools.Add(original, pool);
    }

    // --- Input

    public IEnumerator EnableUserInteraction()
    {
        if (Controller.ActiveStateName != BattlePhase.GamerWaitForFirstMatch) yield break;
        FxController.FinalizeMatchRipples();
        BoardMatcher.UnlockAllGems();
        LightenBoard(0.2f);
        yield return UnlockMoveClock();
        UserInteractionEnabled = true;
    }

    public IEnumerator DisableUserInteraction()
    {
        UserInteractionEnabled = false;
        // The gems of a hint may be gone by the player's next move.
        if (ShownHint is not null) ClearPotentialMatches();
        return LockMoveClock();
    }

    public void DimBoard(float duration) => StartRoutineFast(RenderBoard.DimBase(duration));
    public void LightenBoard(float duration) => StartRoutineFast(RenderBoard.UnDimBase(duration));

    /// <param name="amount">1 restores their full brightness.</param>
    public void LightenGems(float amount, List<BoardGem> gems, float duration) => StartRoutineFast(RenderBoard.UnDimGems(amount, duration, gems));

    // --- The battle's events

    public IEnumerator? DropInitialBoard() => PerformDropInitialTiles();

    public IEnumerator? TurnBegin()
    {
        EventQueue.Clear();
        return EnableUserInteraction();
    }

    /// <summary>Draws the trail of the finger on the board.</summary>
    public IEnumerator? NewMatch(BoardMove matchMove)
    {
        if (SwipeFX.Length == 0 || BoardCamera.Live() is not { } board || BoardOverlayCamera.Live() is not { } overlay) return null;
        var affinity = RenderBoard.GetGemAtWorldLocation(matchMove.FinishPosWorld)?.Affinity ?? AffinityID.Any;
        if (GetFXInst(SwipeFX, affinity) is not { } effect) return null;
        var depth = effect.Transform.LocalPosition.Z;
        var (start, finish) = (Project(matchMove.StartPosWorld), Project(matchMove.FinishPosWorld));
        effect.Transform.Position = start;
        effect.Transform.Turn = float.RadiansToDegrees(MathF.Atan2(finish.Y - start.Y, finish.X - start.X));
        effect.SetParent(overlay.Object, keepPlace: true);
        return null;

        Vector3 Project(Vector3 world) => overlay.ScreenToWorld(board.WorldToScreen(world) with { Z = depth });
    }

    public IEnumerator? GamerTimeout()
    {
        yield return NextFrame();
        CloseTimeBar();
        var routines = new List<Routine>();
        this.Launch(DisableUserInteraction(), routines);
        DimBoard(DimTime);
        yield return NextFrame();
        UpdateTouchEndedForce(true);
        yield return WaitForAll(routines);
    }

    public IEnumerator? GamerAttackStart()
    {
        DimBoard(DimTime);
        yield return FxController.AnimateOutComboText(
            Object, GetTeamHeroRightMostWorldPos(null), new(0.75f, 0.75f, 1), TeamView.Live()?.TeamCamera, BoardOverlayCamera, 0.2f);
        if (TeamView.Live() is { } teamView) yield return WarmUpAttackers(teamView);
        yield return NextFrame();
    }

    public IEnumerator? GamerTapHero(BattleTeamHero hero)
    {
        var routines = new List<Routine>();
        this.Launch(DisableUserInteraction(), routines);
        DimBoard(0.1f);
        yield return Pause(0.1f);
        yield return WaitForAll(routines);
    }

    /// <summary>Releases the held gem, when a modal opens or the window is hidden.</summary>
    public IEnumerator? HaltUserInteraction()
    {
        UpdateTouchEndedForce(true);
        return null;
    }

    private IEnumerator WarmUpAttackers(BattleTeamView teamView)
    {
        var routines = new List<Routine>();
        foreach (var (hero, attack) in Controller.Attacks.GetProxyAttacks())
            if (teamView.GetTeamHeroView(hero) is { } view) this.Launch(view.PreAttackWarmUp(attack), routines);
        yield return WaitForAll(routines);
    }

    // --- Waits

    private IEnumerator Pause(float seconds)
    {
        if (seconds > 0 && HasScreen) yield return Wait.Seconds(seconds);
    }

    private IEnumerator NextFrame()
    {
        if (HasScreen) yield return null;
    }

    /// <summary>Waits for the routines in the order of their start.</summary>
    private static IEnumerator WaitForAll(List<Routine> routines)
    {
        foreach (var routine in routines) yield return routine;
        routines.Clear();
    }
}
