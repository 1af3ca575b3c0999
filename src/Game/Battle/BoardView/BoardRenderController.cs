using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The player's board: it owns the gems of a battle, turns touches into moves, and resolves the moves step by step. It
/// needs no screen; without views it does the same in no time.
/// </summary>
public sealed partial class BoardRenderController : Component, IBattleControllerObserver, IUpdate
{
    private bool _controllerStarted, _hasConfiguredBoard;

    /// <summary>Draws the gems. Set it before the board is configured.</summary>
    public IGemBoardRenderer RenderBoard { get; set; } = new EmptyGemBoardRenderer();

    /// <summary>Plays the effects around them. Set it before the board is configured.</summary>
    public IBoardFxController FxController { get; set; } = new EmptyBoardFxController();

    public BoardConfig? BoardConfig { get; private set; }
    public MatchBoard MatchBoard { get; private set; } = null!;
    public BoardMatcher BoardMatcher { get; private set; } = null!;
    public BoardSwapController SwapController { get; private set; } = null!;
    public BoardEventQueue EventQueue { get; private set; } = null!;

    /// <summary>Whether the player may move gems now.</summary>
    public bool UserInteractionEnabled { get; private set; }

    /// <summary>Whether a finger holds a gem.</summary>
    public bool TouchInProgress { get; private set; }

    protected override void OnCreated() => EventQueue = new(Clock);

    protected override void OnFirstFrame()
    {
        _controllerStarted = true;
        if (BoardConfig is { } config) ConfigureBoard(config);
    }

    public void Update() { }

    /// <summary>The board is built when both its configuration and its first frame have come.</summary>
    public void SetupWithConfig(BoardConfig config)
    {
        BoardConfig = config;
        if (_controllerStarted) ConfigureBoard(config);
    }

    /// <summary>Builds the board, once.</summary>
    public void ConfigureBoard(BoardConfig config)
    {
        if (_hasConfiguredBoard) return;
        _hasConfiguredBoard = true;
        RenderBoard.ClampBoardDimensions(config);
        MatchBoard = new(config);
        BoardMatcher = new(MatchBoard);
        SwapController = new(MatchBoard);
        SwapController.FillPlayableBoard();
    }

    /// <summary>Moves a gem to a neighbouring tile, as a finger would.</summary>
    /// <returns>Whether the board has changed.</returns>
    public bool MakeMove(BoardCoord from, BoardCoord to) => false;

    // --- Effects of skills on the board

    public IEnumerator MakeMatch(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator PickGems(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator GetGems(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator DestroyGems(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator ConvertGem(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator PlaceGem(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator GemFamily(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator ModifyDropRate(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator GemStatusEffect(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator CleanseGemStatus(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator TileArmor(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator TileStatusEffect(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
    public IEnumerator Shuffle(Component host, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) => RoutineUtil.Nothing();
}
