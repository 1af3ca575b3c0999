using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Converts touches to moves. Distances are in tiles from the start of the touch. A normal gem is swapped once; a
/// sweeping gem is swapped from tile to tile while it is held.
/// </summary>
public sealed partial class BoardRenderController
{
    private const string Hint = "Hint";

    /// <summary>The cosine of the angle at which a turning sweep immediately swaps in its new direction.</summary>
    private static readonly float TurnCosine = MathF.Cos(float.DegreesToRadians(22.5f));

    private bool _touchInProgress;
    private SwapDir _touchMoveDir;
    private Vector3 _touchDownLocation, _touchLastLocation, _touchVelocity;
    private Vector2 _moveVector;
    private int _swapCount;
    private Routine? _sweepActivator;
    private bool _sweepPending, _sweepActivated, _nonmatchActivated;
    private BattleCameraMount? _cameraMount;

    /// <summary>The distance at which a drag starts to show its move.</summary>
    [Set] public float HintRadius { get; set; } = 0.25f;

    /// <summary>The distance at which a released gem is swapped. A gem that was dragged this far can't start a sweep.</summary>
    [Set] public float CancelRadius { get; set; } = 0.70710677f;

    /// <summary>The distance at which a drag swaps without a release.</summary>
    [Set] public float CommitRadius { get; set; } = 1.4142135f;

    /// <summary>The distance that a sweep needs, currently and on average, before it can turn.</summary>
    [Set] public float TurnCheckRadius { get; set; } = 0.3f;
    [Set] public float TurnRadius { get; set; } = 0.25f;

    /// <summary>The weight of 1/60 s in moving averages.</summary>
    [Set] public float TurnAccum { get; set; } = 0.25f;

    /// <summary>The speed at the release, in tiles per 1/60 s, that undoes all swaps of a sweep except for the first.</summary>
    [Set] public float FlickRadius { get; set; } = 0.25f;

    /// <summary>Seconds of real time for which a gem is held before it sweeps.</summary>
    [Set] public float SweepDelay { get; set; } = 0.15f;

    /// <summary>Whether a gem is held. The move window stays open meanwhile.</summary>
    public bool TouchInProgress
    {
        get => _touchInProgress;
        private set
        {
            if (_touchInProgress == value) return;
            _touchInProgress = value;
            if (value)
            {
                Controller.Moves.AddGracePeriod();
                return;
            }
            Controller.Moves.RemoveGracePeriod();
            ClearHints();
            _touchMoveDir = SwapDir.None;
            SwapController.ClearPotentialMatches();
        }
    }

    private bool AcceptsMoves => UserInteractionEnabled && !_isShuffling
        && Controller.ActiveStateName is BattlePhase.GamerWaitForFirstMatch or BattlePhase.GamerWaitForTimeout;

    public Vector3 GetTouchWorldPoint() => TouchInput.Live()?.GetTouchPoint() ?? Vector3.Zero;

    /// <summary>Moves a gem to a neighbouring tile, as a finger would.</summary>
    /// <returns>Whether the board has changed.</returns>
    public bool MakeMove(BoardCoord from, BoardCoord to)
    {
        if (!AcceptsMoves || TouchInProgress || MatchBoard.GetBoardGem(from) is not { } gem) return false;
        var dir = from.IsAdjacent(to) ? SwapController.CanSwap(gem, MatchBoard.GetBoardGem(to), force: false) : SwapDir.None;
        if (dir == SwapDir.None || !TryPickUp(gem)) return false;
        _nonmatchActivated = MatchBoard.BoardConfig.NonMatchEnabled;
        SwapController.MoveTo(dir);
        HandleMovedTile(RenderBoard.BoardCoordToWorld(from), RenderBoard.BoardCoordToWorld(to));
        SwapController.ClearPotentialMatches();
        if (_swapCount == 0) return false;
        RenderBoard.ForceSwap(from, to, floating: false);
        Controller.Moves.StartMatchTimer(true);
        return true;
    }

    public void UpdateTouchBegan()
    {
        if (!AcceptsMoves) return;
        var world = GetTouchWorldPoint();
        (_touchDownLocation, _touchLastLocation, _touchVelocity) = (world, world, Vector3.Zero);
        if (RenderBoard.GetGemAtWorldLocation(world) is not { } gem || !TryPickUp(gem)) return;
        RenderBoard.PickUp(world);
        if (BattleAudio.IsAlive()) AudioManager.Instance.PlayInterface(InterfaceSound.Press);
        // The hint stays during the first lesson, which continues when the gem is released without a move.
        if (Controller.Scene is not { IsFirstLesson: true }) ClearPotentialMatches();
        TouchInProgress = true;
        if (!Sweeps(gem)) _nonmatchActivated = MatchBoard.BoardConfig.NonMatchEnabled;
        else if (MatchBoard.BoardConfig.SweepEnabled)
        {
            _nonmatchActivated = _sweepPending = true;
            _sweepActivator = StartRoutine(ActivateSweep(gem));
        }
    }

    /// <summary>Called every frame while a gem is held, even if the finger doesn't move.</summary>
    public void UpdateTouchMoved()
    {
        if (!UserInteractionEnabled || !TouchInProgress || RenderBoard.PickedGem is not { } held) return;
        Controller.ResetHint();
        var world = GetTouchWorldPoint();
        var step = world - _touchLastLocation;
        TiltCamera(step);
        var drag = RenderBoard.UpdateTouch(world, _sweepActivated);
        var squared = drag.LengthSquared();
        var picked = held.Coord;

        var dir = squared < HintRadius * HintRadius ? SwapDir.None : SwapController.MoveToSwipeDir(held, drag, 0, CommitRadius);
        if (dir != _touchMoveDir) Preview(dir, held);
        _moveVector = Vector2.Lerp(_moveVector, new(drag.X, drag.Y), Share);

        if (!_sweepActivated)
        {
            if (_sweepPending && squared > CancelRadius * CancelRadius) CancelSweep();
        }
        else if (squared > TurnCheckRadius * TurnCheckRadius && _moveVector.LengthSquared() > TurnRadius * TurnRadius && TurnsFrom(dir))
        {
            squared = CommitRadius * CommitRadius + 0.1f;
            drag = new(Vector2.Normalize(_moveVector) * squared, 0);
        }
        if (squared > CommitRadius * CommitRadius) Commit(held, picked, drag, world);
        Accelerate(step);
        _touchLastLocation = world;
    }

    public void UpdateTouchEnded() => UpdateTouchEndedForce(false);

    /// <param name="forced">Whether the battle ends the touch.</param>
    public void UpdateTouchEndedForce(bool forced)
    {
        if (!TouchInProgress) return;
        if (!Object.ActiveInTree)
        {
            // The screen was closed during the touch, so no move is made.
            _touchInProgress = false;
            RenderBoard.PickedGem = null;
            return;
        }
        TouchInProgress = false;
        CancelSweep();
        if (RenderBoard.PickedGem is not { } held) return;
        var world = GetTouchWorldPoint();
        var drag = RenderBoard.UpdateTouch(world, false);
        var picked = held.Coord;
        if (!forced && _sweepActivated && IsFlick(world))
        {
            RenderBoard.RefreshGems(MatchBoard.UndoSwaps(-1), true);
            HandleMovedTile(_touchDownLocation, world);
        }
        else if (SwapsOnRelease(held, drag) || (Rules.AllowSweepMoves && _swapCount >= 1)) HandleMovedTile(_touchDownLocation, world);
        RenderBoard.UnpickUp(picked, false);
        if (_swapCount < 1) HandleGemTapped(held);
        else Controller.Moves.StartMatchTimer(true);
    }

    /// <summary>Tests the swap of a released gem, if it was dragged far enough. At the end of a sweep, a shorter distance is enough.</summary>
    private bool SwapsOnRelease(BoardGem held, Vector3 drag)
    {
        var endsSweep = _sweepActivated && MatchBoard.SwapCount >= 2;
        var radius = endsSweep ? MathF.Min(CancelRadius, TurnCheckRadius) : CancelRadius;
        return drag.LengthSquared() >= radius * radius && SwapController.SwipeGem(held, drag, CancelRadius, CommitRadius);
    }

    /// <summary>Returns the held gem to its tile without a move.</summary>
    private void CancelTouch()
    {
        if (!TouchInProgress) return;
        TouchInProgress = false;
        CancelSweep();
        if (RenderBoard.PickedGem is { } held) RenderBoard.UnpickUp(held.Coord, false);
    }

    public void HandleGemTapped(BoardGem gem)
    {
        if (Rules.CollapseMode == CollapseMode.TapToCrush) Controller.Scoring.CollapseToGem(gem);
    }

    /// <summary>Makes the tested move of the swap controller, and notifies the battle.</summary>
    /// <returns>Whether it was a team-up.</returns>
    public bool HandleMovedTile(Vector3 start, Vector3 finish)
    {
        var isSweeping = Rules.AllowSweepMoves && TouchInProgress;
        var endsSweep = Rules.AllowSweepMoves && !TouchInProgress;
        var force = BoardMatcher.HasMatches || _nonmatchActivated;
        var center = SwapController.CenterCoord;
        var target = SwapController.TrialCoord;
        var swapped = SwapController.UnPickup(force, detect: !isSweeping);
        var (lastMatch, teamUp) = (SwapController.LastMatch, SwapController.LastTeamUp);
        var matching = lastMatch is not null || teamUp is not null;
        if (swapped) ClearPotentialMatches();

        var changed = false;
        if (matching || endsSweep)
        {
            var before = BoardMatcher.GetMatches(0, RouteType.None, null).Count;
            changed = FindMatches(teamUp).Count > before || teamUp is not null;
            if (swapped) _swapCount++;
        }
        else if (force && center != target)
        {
            teamUp = SwapWithoutMatch(center, target, isSweeping);
            changed = teamUp is not null;
        }
        else if (swapped) _swapCount++;

        // Report a sweep as one move, when it ends.
        if (isSweeping) return teamUp is not null;
        Report(new(start, finish), lastMatch is not null || teamUp is not null, swapped, changed);
        if (changed && MatchBoard.AllTilesMatched()) Controller.Moves.AllTilesMatched();
        return teamUp is not null;
    }

    /// <summary>Swaps two gems that match nothing, which the rules allow in sweeps and after the first match.</summary>
    /// <returns>The two power gems, if they make a team-up.</returns>
    private IReadOnlySet<BoardCoord>? SwapWithoutMatch(BoardCoord center, BoardCoord target, bool isSweeping)
    {
        RenderBoard.ForceSwap(center, target, floating: isSweeping);
        SwapController.DetectTeamUp();
        var teamUp = SwapController.LastTeamUp;
        if (teamUp is not null) FindMatches(teamUp);
        if (isSweeping && Controller.Moves.IsWaitingForMatch) Controller.Moves.StartMatchTimer(false);
        _swapCount++;
        return teamUp;
    }

    /// <summary>Shows the value of the matches so far on the heroes' cards.</summary>
    public void UpdateRunningMatches()
    {
        Controller.Scoring.ResetRunningAttackPoints();
        foreach (var match in BoardMatcher.GetMatches(0, RouteType.None, null)) Controller.Scoring.ScoreHeroes(match, true);
    }

    /// <summary>Hides the preview of a possible move.</summary>
    public void ClearPotentialMatches()
    {
        foreach (var effect in _potentialMatchFXInstances.Values)
        {
            if (!effect.IsAlive()) continue;
            effect.SendDown("Mute");
            effect.SendDown("Kill");
        }
        _potentialMatchFXInstances.Clear();
        ShownHint = null;
    }

    private bool TryPickUp(BoardGem gem)
    {
        if (!SwapController.PickUp(gem)) return false;
        MatchBoard.ClearUndoStack();
        (_swapCount, _moveVector) = (0, Vector2.Zero);
        _sweepActivated = _nonmatchActivated = false;
        Controller.SkillTurns.CancelTapQueue();
        return true;
    }

    private void Report(BoardMove move, bool matching, bool swapped, bool changed)
    {
        if (matching)
        {
            Controller.Moves.MatchMove(move);
            EventQueue.AddEvent(new BoardEventMove());
            Play(BoardSoundEffects.MatchTile);
        }
        else if (_nonmatchActivated)
        {
            if (!changed) return;
            Controller.Moves.MatchMove(move);
            Play(BoardSoundEffects.MatchTile);
        }
        else if (swapped && BoardMatcher.HasMatches)
        {
            // After the first match, a swap that matches nothing ends the move.
            StartRoutineFast(DisableUserInteraction());
            DimBoard(DimTime);
            Controller.Moves.InvalidMove();
            Play(BoardSoundEffects.MatchTileIllegal);
            EventQueue.AddEvent(new BoardEventMove());
        }
    }

    /// <summary>Finds the matches of the player's move, and shows their effects.</summary>
    private List<IMatchInfo> FindMatches(IReadOnlySet<BoardCoord>? teamUp)
    {
        BoardMatcher.PerformMatch(0, markUpgrades: true);
        if (teamUp is { Count: 2 }) BoardMatcher.PerformTeamUpMatch(teamUp.First(), teamUp.Last(), 0);
        var matches = BoardMatcher.GetMatches(0, RouteType.Manhattan, null);
        RenderBoard.RefreshGemsInMatches(matches, false);
        UpdateRunningMatches();
        foreach (var match in matches) CreateMatchFX(match);
        return matches;
    }

    private void Commit(BoardGem held, BoardCoord picked, Vector3 drag, Vector3 world)
    {
        SwapController.SwipeGem(held, drag, CancelRadius, CommitRadius);
        if (!_sweepActivated) TouchInProgress = false;
        if (HandleMovedTile(_touchDownLocation, world))
        {
            _sweepActivated = _nonmatchActivated = false;
            CancelSweep();
            TouchInProgress = false;
        }
        RenderBoard.UnpickUp(picked, _sweepActivated);
        _touchDownLocation = RenderBoard.TouchBegin;
        if (!_sweepActivated)
        {
            if (_swapCount > 0) Controller.Moves.StartMatchTimer(true);
            return;
        }
        SwapController.ClearPotentialMatches();
        SwapController.PickUp(held);
        _touchMoveDir = SwapDir.None;
        RenderBoard.SetSwapCandidate(SwapDir.None);
    }

    private void Preview(SwapDir dir, BoardGem held)
    {
        _touchMoveDir = dir;
        ClearHints();
        var matches = SwapController.MatchesForPotentialMove(dir);
        var swaps = dir != SwapDir.None && (matches.Count > 0 || _nonmatchActivated);
        RenderBoard.SetSwapCandidate(swaps ? dir : SwapDir.None);
        if (swaps) Play(BoardSoundEffects.SwapTile);
        var target = SwapController.MoveDirToTargetCoord(dir, clampToBounds: true);
        foreach (var match in matches)
        {
            foreach (var coord in match.InfoGetCoordinates())
            {
                // This gem would be on the tile after the swap.
                var gem = coord == target ? held : MatchBoard.GetBoardGem(coord == held.Coord ? target : coord);
                if (gem is not null) AttachFX(HintFX, gem, Hint);
            }
        }
    }

    private void ClearHints()
    {
        RenderBoard.KillAllVFX(Hint);
        RenderBoard.DetachAllVFXWithTag(Hint);
    }

    // --- Sweeps

    private static bool Sweeps(BoardGem gem) => gem.GemType.Direction is MoveDirection.HorizontalAndSweep or MoveDirection.VerticalAndSweep
        or MoveDirection.CardinalAndSweep or MoveDirection.DiagonalAndSweep or MoveDirection.EightWayAndSweep;

    private IEnumerator ActivateSweep(BoardGem gem)
    {
        yield return Wait.Real(SweepDelay);
        if (!_sweepPending) yield break;
        _sweepActivated = true;
        AttachFX(SweepFX, gem, Hint);
        var end = Clock.RealTime + RenderBoard.SweepLiftTime;
        while (_sweepPending && Clock.RealTime < end)
        {
            yield return null;
            UpdateTouchMoved();
        }
        CancelSweep();
    }

    private void CancelSweep()
    {
        _sweepPending = false;
        _sweepActivator?.Stop();
        _sweepActivator = null;
    }

    private bool TurnsFrom(SwapDir dir) =>
        dir != SwapDir.None && Vector2.Dot(Vector2.Normalize(_moveVector), Vector2.Normalize(new(dir.Offset().X, dir.Offset().Y))) < TurnCosine;

    private bool IsFlick(Vector3 world)
    {
        if (MatchBoard.SwapCount is < 1 or > 3) return false;
        Accelerate(world - _touchLastLocation);
        var tile = Vector3.Distance(RenderBoard.BoardCoordToWorld(new(0, 0)), RenderBoard.BoardCoordToWorld(new(1, 0)));
        return _touchVelocity.Length() > FlickRadius * tile;
    }

    // --- Averages do not depend on the frame rate.

    private float Share => 1 - MathF.Pow(1 - TurnAccum, Clock.UnscaledDelta * 60);

    private void Accelerate(Vector3 step)
    {
        if (Clock.UnscaledDelta > 0) _touchVelocity = Vector3.Lerp(_touchVelocity, step / (Clock.UnscaledDelta * 60), Share);
    }

    private void TiltCamera(Vector3 step)
    {
        if (!HasScreen || !(_cameraMount.IsAlive() || (_cameraMount = BattleCameraMount.Find(World)).IsAlive())) return;
        _cameraMount.ApplyTorque(new(-step.Y, step.X, 0));
    }

    private void Play(BoardSoundEffects sound) => BattleAudio.Live()?.PlayOneShot(sound, 0);
}
