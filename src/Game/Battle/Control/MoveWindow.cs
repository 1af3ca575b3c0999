using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Limits the time for matches in a turn. The first match opens a time window, each further one extends it, and it
/// never stays open for longer than the first extension from now.
/// </summary>
internal sealed class MoveWindow(BattleController controller) : BattlePart(controller)
{
    private BoardMove? _lastMatchMove;
    private Routine? _hint;

    /// <summary>Null until the board's view has built it.</summary>
    public MatchBoard? MatchBoard { get; private set; }

    /// <summary>The last match that the views were not notified of yet.</summary>
    public BoardMove? LastMatchMove => _lastMatchMove;

    public bool IsWaitingForMatch => ActiveStateName == BattlePhase.GamerWaitForFirstMatch;

    private float Now => (float)Clock.Time;

    public void SetMatchBoard(MatchBoard m)
    {
        MatchBoard = m;
        Battle.SetMatchBoard(m);
    }

    /// <param name="resetTimer">Whether to notify the views even if the clock is already running.</param>
    public void StartMatchTimer(bool resetTimer)
    {
        if (IsWaitingForMatch)
        {
            Controller.TurnTimeout = MathF.Max(GrantedTime(0), 0) + Now;
            AnnounceTimer();
            AddGracePeriod();
            StateMachine.Send("gamerStartTimer");
        }
        else if (resetTimer) AnnounceTimer();
    }

    public void MatchMove(BoardMove? matchMove)
    {
        if (matchMove is not null) _lastMatchMove = matchMove;
        if (ActiveStateName is BattlePhase.GamerWaitForTimeout or BattlePhase.GamerWaitForFirstMatch or BattlePhase.TurnBegin) StateMachine.Send("gamerMatch");
    }

    /// <summary>After the first match, a swap without a match ends the turn, unless the rules allow such swaps.</summary>
    public void InvalidMove()
    {
        var rules = ConfigManager.Data.Board;
        if (rules is { AllowNonmatchingMoves: false, AllowSweepMoves: false } && ActiveStateName == BattlePhase.GamerWaitForTimeout) EndTurn();
    }

    /// <summary>Ends the turn after its last match was scored, since no gem can be moved any more.</summary>
    public void AllTilesMatched() => StartRoutineFast(HandleAllTilesMatched());

    public void EndTurn() => StateMachine.Send("gamerTimeout");

    public void TapMatch(MatchGroup matchGroup)
    {
        if (!IsWaitingForMatch || Waves.IsSpawning) return;
        World.Log.Info($"{matchGroup}");
        StateMachine.Send("gamerTapAttack");
    }

    /// <summary>Extends the time while the board is touched.</summary>
    public void AddGracePeriod() => Controller.TurnTimeout += (float)Battle.Board.TimeoutGracePeriod;

    public void RemoveGracePeriod() => Controller.TurnTimeout -= (float)Battle.Board.TimeoutGracePeriod;

    /// <summary>Called by the turn machine when the player's move starts.</summary>
    public void OnGamerWaitForFirstMatch()
    {
        _hint?.Stop();
        _hint = StartRoutineFast(Turns.WaitForHint());
        StartRoutineFast(Turns.DelayedTurnBegin(Battle.MoveCount == 0 && Scene is { } scene ? scene.FirstTurnDelay : 0));
    }

    private IEnumerator HandleAllTilesMatched()
    {
        while (ActiveStateName == BattlePhase.GamerMatch) yield return null;
        EndTurn();
    }

    public IEnumerator GamerMatchHandler()
    {
        Battle.TurnMatchMoveCount++;
        if (Battle.TurnMatchMoveCount == 2) Battle.TurnsWithMultiMatchCount++;
        if (_lastMatchMove is { } move)
        {
            yield return NotifyObservers(observer => observer.NewMatch(move));
            _lastMatchMove = null;
        }
        if (Battle.TurnMatchMoveCount == 1) Controller.TurnTimeout = Now;
        var longest = Now + (float)Battle.Board.ExtraTimes[0];
        Controller.TurnTimeout = MathF.Min(longest, MathF.Max(GrantedTime(Battle.TurnMatchMoveCount - 1), 0) + Controller.TurnTimeout);
        yield return NotifyObservers(observer => observer.GamerTimerReset(Controller.TurnTimeout));
        if (Scene is not { IsFirstLesson: true }) yield break;
        yield return NotifyObservers(observer => observer.UpdateHint());
        Controller.NextHint = Clock.Time;
        yield return null;
    }

    /// <summary>Returns the seconds that a match adds, by its number in the turn, including bonuses of active skills.</summary>
    private float GrantedTime(int match)
    {
        var times = Battle.Board.ExtraTimes;
        var granted = (float)times[Math.Min(match, times.Count - 1)];
        foreach (var skill in Battle.GetActiveHeroSkills()) AddExtraTimes(skill, ref granted);
        foreach (var skill in Battle.GetActiveEnemySkills()) AddExtraTimes(skill, ref granted);
        return granted;
    }

    private static void AddExtraTimes(AbstractSkill skill, ref float granted)
    {
        using var context = Formulas.Push(skill);
        foreach (var effect in skill.BattleSkillEffects)
            if (effect.Type == SkillEffectType.ExtraTime) granted += (float)effect.ExValue.Evaluated;
    }

    private void AnnounceTimer() => StartRoutineFast(NotifyObservers(observer => observer.GamerTimerReset(Controller.TurnTimeout)));
}
