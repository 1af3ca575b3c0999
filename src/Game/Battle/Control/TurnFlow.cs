using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The steps of a turn around the player's move.</summary>
internal sealed class TurnFlow(BattleController controller) : BattlePart(controller)
{
    /// <summary>Whether the player's move has ended and the next turn has not started.</summary>
    public bool PastMatch { get; private set; }

    /// <summary>Cards of relics and scrolls are shown from the first turn on.</summary>
    public bool AnnounceWait { get; private set; } = true;

    public bool IsMoveClockOver => Model.MissionProvider is { MoveClock: > 0 } && Battle.MoveClock <= 0;

    public bool IsOutOfTurns => Controller.TurnLimitExists() && Battle.MoveCount >= Battle.Mission.TurnLimit;

    public bool IsTeamDead => Battle is { CurrentTeamHealthPoints: <= 0, SkillTeamHealthPointsIncrease: <= 0, TurnTeamHealthPointsIncrease: <= 0 };

    public bool IsWaveCleared => !Wave.Enemies.Exists(static enemy => enemy.CurrentHealthPoints > 0);

    public IEnumerator TurnBeginHandler()
    {
        if (IsMoveClockOver)
        {
            StateMachine.Send("modeTimeout");
            yield break;
        }
        PastMatch = false;
        if (Waves.DropWait is { } drop)
        {
            yield return drop.Outcome;
            Waves.DropWait = null;
            while (Waves.IsSpawning) yield return null;
        }
        BattleTeamView.Live()?.ResetAttackFX(Controller.BoardConfig);
        yield return Skills.ResolvePendingHeroSkills();
        yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.PlayerTurnBegin);
        Battle.ResetTurnStats();
        Battle.POWTurnBegin();
        yield return NotifyObservers(observer => observer.ResolveBoardStatus());
        AnnounceWait = false;
        yield return Skills.ResolveHeroSkills(SkillTriggerType.TurnBegin);
        while (Clock.Time < Controller.SoonestPlayerTurn) yield return null;
        yield return NotifyChargedSkills();
        yield return AnnounceTurn();
        if (Endings.EndIfTeamDied()) yield break;
        if (!IsWaveCleared) yield return UpdateAffinityAdvantages();
        Controller.ResetTimeScale();
    }

    private IEnumerator NotifyChargedSkills()
    {
        var routines = new List<Routine>();
        foreach (var skill in Skills.EachSkill(static (_, _) => true, ignoreKO: true))
            Launch(SkillTurns.NotifyTeamHeroSkillCharged((BattleHeroSkill)skill), routines);
        yield return WaitForAll(routines);
    }

    private IEnumerator AnnounceTurn()
    {
        if (Battle.MoveCount == 0 && Scene is { } scene)
        {
            if (scene.FirstTurnDelay > 0) yield break;
            if (scene.ShowLesson() is { } lesson)
            {
                yield return lesson;
                yield break;
            }
        }
        yield return NotifyObservers(observer => observer.TurnBegin());
    }

    private IEnumerator UpdateAffinityAdvantages()
    {
        var affinities = ConfigManager.Data;
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: false).ToList())
        {
            var hasAdvantage = Wave.Enemies.Exists(enemy =>
                enemy.CurrentHealthPoints > 0 && affinities.AffinityDamageMultiplierAgainst(hero.AffinityId, enemy.Enemy.AffinityId) > 1);
            if (hero.TurnHasAffinityAdvantage == hasAdvantage) continue;
            hero.TurnHasAffinityAdvantage = hasAdvantage;
            yield return NotifyObservers(observer => observer.TeamHeroAffinityAdvantageChanged(hero));
        }
    }

    public IEnumerator DelayedTurnBegin(float beginDelay)
    {
        if (beginDelay > 0) yield return Scene!.ExplainRule(beginDelay);
        yield return NotifyObservers(observer => observer.TurnBegin());
    }

    public IEnumerator PlayerReadyHandler()
    {
        yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.PlayerReady);
        yield return Skills.ResolveHeroSkills(SkillTriggerType.PlayerReady);
    }

    /// <summary>Shows hints after a period without moves. In the first tutorial battle they start immediately, and continue until the move ends.</summary>
    public IEnumerator WaitForHint()
    {
        Controller.ResetHint();
        var isFirstLesson = Scene is { IsFirstLesson: true };
        if (isFirstLesson) Controller.NextHint = Clock.Time;
        while (ActiveStateName == BattlePhase.GamerWaitForFirstMatch
            || (isFirstLesson && ActiveStateName is BattlePhase.GamerWaitForTimeout or BattlePhase.GamerMatch))
        {
            if (Clock.Time >= Controller.NextHint)
            {
                var shown = Controller.NextHint;
                yield return NotifyObservers(observer => observer.ShowHint());
                // After a match in the meantime, show the next hint immediately.
                if (!isFirstLesson || Controller.NextHint == shown) Controller.ResetHint();
            }
            yield return null;
        }
    }

    /// <summary>Ends the move when its time is over, and fires the skills of tapped heroes before the first match.</summary>
    public IEnumerator ForcedProgressionHandler()
    {
        var (state, entry) = (ActiveStateName, Controller.StatesEntered);
        if (state == BattlePhase.GamerWaitForFirstMatch) yield return NotifyObservers(observer => observer.PreventBoardLock());
        // The machine may have left and re-entered the state meanwhile. Then another instance of this routine is running.
        while (entry == Controller.StatesEntered)
        {
            if (IsMoveClockOver || (state == BattlePhase.GamerWaitForTimeout && Clock.Time >= Controller.TurnTimeout))
            {
                StateMachine.Send("gamerTimeout");
                yield break;
            }
            // Until the wave has arrived, the player can still make a move instead.
            if (state == BattlePhase.GamerWaitForFirstMatch && !SkillTurns.TapQueue.IsEmpty && !Waves.IsSpawning)
            {
                StateMachine.Send("gamerTapAttack");
                yield break;
            }
            yield return null;
        }
    }

    public IEnumerator GamerTimeoutHandler()
    {
        PastMatch = true;
        yield return NotifyObservers(observer => observer.GamerTimeout());
        do yield return null; while (Waves.IsSpawning);
        Battle.MoveCount++;
        Wave.TurnsOnWave++;
        BattleView.Live()?.TouchUpAllStoredIcons();
        yield return NotifyObservers(observer => observer.GamerScoreTimeout());
        yield return null;
        yield return Skills.ResolvePendingHeroSkills();
        yield return Skills.ResolvePendingEnemySkills();
        yield return null;
    }

    public IEnumerator CleanupHandler() => Skills.ResolvePendingHeroSkills();

    public IEnumerator TurnEndHandler()
    {
        yield return SkillTurns.EndSkills();
        // A skill may have ended the wave or the battle.
        if (ActiveStateName != BattlePhase.TurnEnd) yield break;
        Scene?.UpdateTurns();
        if (IsOutOfTurns) Scene?.ShowOutOfTurns();
        yield return NotifyObservers(observer => observer.TurnLimitUpdate(Battle));
        if (!IsOutOfTurns) yield break;
        yield return NotifyObservers(observer => observer.GamerDramaLose());
        StateMachine.Send("turnLimitHit");
    }

    /// <summary>Notifies the views that an enemy's attack has changed a skill.</summary>
    public IEnumerator UpdateTurnCount(BattleEnemy enemy) => NotifyObservers(observer => observer.UpdateTurnCount(enemy));
}
