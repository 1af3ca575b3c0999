using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows new players the next step of a battle: a hand drags the gem of a good move, on a board that is dimmed around it,
/// or taps a hero whose skill is ready. It is hidden while the board is touched. The first turn also explains the time for
/// further matches, and the attack; later ones explain hearts, when enemies attack, and that the time begins with a match.
/// </summary>
public sealed class BattleLesson : Component, IUpdate
{
    private const float DragTime = 0.9f, RestTime = 0.5f, DimTime = 0.25f;

    /// <summary>The minimum time for the words about the attack, in seconds. The attack itself is shorter.</summary>
    private const float StrikeTime = 4;

    private static readonly LocalizedString LESSON_MATCH = LocalizedString.Create("LESSON_MATCH", "Drag a gem. Three of a colour make light!");
    private static readonly LocalizedString LESSON_HEAL = LocalizedString.Create("LESSON_HEAL", "Hearts heal your whole team!");
    private static readonly LocalizedString LESSON_ENEMY = LocalizedString.Create("LESSON_ENEMY", "The ribbon counts your turns. At zero the enemy strikes!");
    private static readonly LocalizedString LESSON_PLAN = LocalizedString.Create("LESSON_PLAN",
        "The clock waits for your first match. Find two before you start!");
    private static readonly LocalizedString LESSON_MORE = LocalizedString.Create("LESSON_MORE", "Quick, make more matches before the time runs out!");
    private static readonly LocalizedString LESSON_STRIKE = LocalizedString.Create("LESSON_STRIKE", "The light flies to your heroes, and they strike!");
    private static readonly LocalizedString LESSON_SKILL = LocalizedString.Create("LESSON_SKILL", "This hero is full of light. Tap!");
    private static readonly LocalizedString LESSON_USE = LocalizedString.Create("LESSON_USE", "Tap once more to use the skill!");

    private Step _step;
    private double _since;
    private BoardRenderController.HintedMove? _move;

    /// <summary>Whether the words about the attack have been shown. The second move is counted only some frames after its end.</summary>
    private bool _hasExplainedAttack;

    /// <summary>The turns after the first one whose shown move had no hearts.</summary>
    private readonly List<int> _laterTurns = [];

    private enum Step { None, Match, More, Strike, Skill, UseSkill }

    /// <summary>The figure of the hand. Its origin is the fingertip.</summary>
    [Set] public required Figure Hand { get; init; }

    [Set] public required LessonSpeech Speech { get; init; }

    public void Update()
    {
        var battle = BattleController.Instance.Live();
        var board = battle?.BoardRenderController.Live();
        if (battle is { HasBattle: true } && board is not null) board.HintsAvoidHearts = battle.Battle.MoveCount == 0;
        var hero = battle is { HasBattle: true } ? FindReadyHero(battle) : null;
        var step = battle is { HasBattle: true, GameInProgress: true } && board is not null ? ChooseStep(battle, board, hero) : Step.None;
        var move = step is Step.Match or Step.More ? board!.ShownHint : null;
        if (step != _step || move != _move) Begin(step, move, board);

        if (move is not null) Drag(board!);
        else if (step is Step.Skill or Step.UseSkill)
        {
            // Show only one hint at a time.
            if (board!.ShownHint is not null) board.ClearPotentialMatches();
            PointAt(battle!.BattleTeamView!.TeamCamera, hero!.Transform.Position);
        }
    }

    private Step ChooseStep(BattleController battle, BoardRenderController board, BattleTeamHeroView? readyHero)
    {
        if (!_hasExplainedAttack && battle.Battle.MoveCount == 1 && battle.ActiveStateName is BattlePhase.MoveEnd or BattlePhase.HeroAttack)
            return Step.Strike;
        if (board.TouchInProgress || ModalManager.Instance.ModalIsActive || PopupManager.Instance.PopupIsActive) return Step.None;
        if (_step == Step.Strike && Clock.Time - _since < StrikeTime) return Step.Strike;
        if (!board.UserInteractionEnabled || battle.Waves.IsSpawning) return Step.None;
        if (!battle.Moves.IsWaitingForMatch)
            return battle.Battle.MoveCount == 0 && battle.ActiveStateName is BattlePhase.GamerMatch or BattlePhase.GamerWaitForTimeout ? Step.More : Step.None;
        if (readyHero.IsAlive()) return battle.BattleTeamView!.PressedHero() == readyHero.Hero ? Step.UseSkill : Step.Skill;
        return board.ShownHint is not null ? Step.Match : Step.None;
    }

    private void Begin(Step step, BoardRenderController.HintedMove? move, BoardRenderController? board)
    {
        var wasDimmed = _step == Step.Match;
        _hasExplainedAttack |= _step == Step.Strike;
        (_step, _move, _since) = (step, move, Clock.Time);
        var words = WordsOf(step);
        if (board.Live() is { } visibleBoard)
        {
            if (wasDimmed) visibleBoard.LightenBoard(DimTime);
            // To find two matches, players have to see the whole board.
            if (step == Step.Match && words != LESSON_PLAN)
            {
                visibleBoard.DimBoard(DimTime);
                visibleBoard.StartRoutine(visibleBoard.RenderBoard.UnDimGems(1, DimTime, move!.Match));
            }
        }
        Hand.Object.Active = move is not null || step is Step.Skill or Step.UseSkill;
        if (Hand.Object.Active) Hand.Animation = move is null ? "Tap" : "Hold";
        Speech.Say(words);
    }

    private LocalizedString? WordsOf(Step step) => step switch
    {
        Step.Match => ExplainMove(BattleController.Instance!.Battle.MoveCount),
        Step.More => LESSON_MORE,
        Step.Strike => LESSON_STRIKE,
        Step.Skill => LESSON_SKILL,
        Step.UseSkill => LESSON_USE,
        _ => null,
    };

    /// <summary>Returns the explanation for the shown move. After a few turns, the hand alone shows it.</summary>
    private LocalizedString? ExplainMove(int turn)
    {
        if (turn == 0) return LESSON_MATCH;
        if (_move!.Match[0].Affinity == AffinityID.Health) return LESSON_HEAL;
        if (!_laterTurns.Contains(turn)) _laterTurns.Add(turn);
        return _laterTurns.IndexOf(turn) switch { 0 => LESSON_ENEMY, 1 or 2 => LESSON_PLAN, _ => null };
    }

    /// <summary>Repeatedly moves the hand from the gem to its new tile.</summary>
    private void Drag(BoardRenderController board)
    {
        var part = Math.Clamp((float)((Clock.Time - _since) % (DragTime + RestTime)) / DragTime, 0, 1);
        var (from, to) = (board.RenderBoard.BoardCoordToWorld(_move!.Start), board.RenderBoard.BoardCoordToWorld(_move.Start + _move.Dir.Offset()));
        PointAt(board.BoardCamera, Vector3.Lerp(from, to, part * part * (3 - 2 * part)));
    }

    /// <param name="camera">The camera that shows the place.</param>
    private void PointAt(Camera? camera, Vector3 place)
    {
        if (camera.IsAlive() && World.Renderer.TryToLocal(Object.Rect, camera.WorldToScreen(place).XY(), out var local))
            Hand.Object.Rect.LocalPosition = new(local, 0);
    }

    /// <summary>Returns the pressed hero if it is ready, or else the first one that is.</summary>
    private static BattleTeamHeroView? FindReadyHero(BattleController battle)
    {
        if (!battle.Moves.IsWaitingForMatch || !battle.SkillTurns.TapQueue.IsEmpty) return null;
        if (battle.BattleTeamView.Live() is { } team && team.GetTeamHeroView(team.PressedHero()) is { } pressed && pressed.CanTapTriggerSkill()) return pressed;
        foreach (var hero in battle.Battle.TeamHeroes)
            if (battle.BattleTeamView.Live()?.GetTeamHeroView(hero) is { } view && view.CanTapTriggerSkill()) return view;
        return null;
    }
}
