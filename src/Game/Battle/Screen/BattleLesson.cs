using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows new players the next step of a battle without text: a hand drags the gem of a good move, on a board
/// that is dimmed around it, or taps a hero whose skill is ready. It is hidden while the board is touched.
/// </summary>
public sealed class BattleLesson : Component, IUpdate
{
    private const float DragTime = 0.9f, RestTime = 0.5f, DimTime = 0.25f;

    private static readonly LocalizedString LESSON_MATCH = LocalizedString.Create("LESSON_MATCH", "Drag a gem. Three of a colour make light!");
    private static readonly LocalizedString LESSON_STRIKE = LocalizedString.Create("LESSON_STRIKE", "The light flies to your heroes, and they strike!");
    private static readonly LocalizedString LESSON_SKILL = LocalizedString.Create("LESSON_SKILL", "This hero is full of light. Tap!");

    private Step _step;
    private double _since;
    private BoardRenderController.HintedMove? _move;

    private enum Step { None, Match, Strike, Skill }

    /// <summary>The figure of the hand. Its origin is the fingertip.</summary>
    [Set] public required Figure Hand { get; init; }

    [Set] public required SceneObject Panel { get; init; }
    [Set] public required Label Words { get; init; }

    public void Update()
    {
        var battle = BattleController.Instance;
        var board = battle?.BoardRenderController;
        var hero = battle is { HasBattle: true } ? FindReadyHero(battle) : null;
        var step = battle is not { HasBattle: true, GameInProgress: true } || board is null ? Step.None
            : !battle.IsWaitingForMatch ? battle.Battle.MoveCount == 0 && battle.ActiveStateName.StartsWith("Gamer", StringComparison.Ordinal) ? Step.Strike : Step.None
            : !board.UserInteractionEnabled || board.TouchInProgress || ModalManager.Instance.ModalIsActive || PopupManager.Instance.PopupIsActive ? Step.None
            : hero is not null ? Step.Skill
            : board.ShownHint is not null ? Step.Match : Step.None;
        var move = step == Step.Match ? board!.ShownHint : null;
        if (step != _step || move != _move) Begin(step, move, board);

        if (step == Step.Match) Drag(board!);
        else if (step == Step.Skill)
        {
            // Show only one hint at a time.
            if (board!.ShownHint is not null) board.ClearPotentialMatches(true);
            PointAt(battle!.BattleTeamView!.TeamCamera, hero!.Transform.Position);
        }
    }

    private void Begin(Step step, BoardRenderController.HintedMove? move, BoardRenderController? board)
    {
        if (board.Live() is { } visibleBoard)
        {
            if (_step == Step.Match) visibleBoard.LightenBoard(DimTime);
            if (step == Step.Match)
            {
                visibleBoard.DimBoard(DimTime);
                visibleBoard.StartRoutine(visibleBoard.RenderBoard.UnDimGems(1, DimTime, move!.Match));
            }
        }
        (_step, _move, _since) = (step, move, Clock.Time);
        Panel.Active = step != Step.None;
        Hand.Object.Active = step is Step.Match or Step.Skill;
        if (Hand.Object.Active) Hand.Animation = step == Step.Match ? "Hold" : "Tap";
        if (step != Step.None) Words.Text = $"{(step == Step.Match ? LESSON_MATCH : step == Step.Strike ? LESSON_STRIKE : LESSON_SKILL)}";
    }

    /// <summary>Repeatedly moves the hand from the gem to its new tile.</summary>
    private void Drag(BoardRenderController board)
    {
        var part = Math.Clamp((float)((Clock.Time - _since) % (DragTime + RestTime)) / DragTime, 0, 1);
        var (from, to) = (board.RenderBoard.BoardCoordToWorld(_move!.Start), board.RenderBoard.BoardCoordToWorld(_move.Start + _move.Dir.Offset()));
        PointAt(board.BoardCamera, Vector3.Lerp(from, to, part * part * (3 - 2 * part)));
    }

    private void PointAt(Camera? camera, Vector3 place)
    {
        if (camera.Live() is { } sees && World.Renderer.TryToLocal(Object.Rect, sees.WorldToScreen(place).XY(), out var local)) Hand.Object.Rect.LocalPosition = new(local, 0);
    }

    private static BattleTeamHeroView? FindReadyHero(BattleController battle)
    {
        if (!battle.IsWaitingForMatch || !battle.TapQueue.IsEmpty) return null;
        foreach (var hero in battle.Battle.TeamHeroes)
            if (battle.BattleTeamView.Live()?.GetTeamHeroView(hero) is { } view && view.CanTapTriggerSkill()) return view;
        return null;
    }
}
