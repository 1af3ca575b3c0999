using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Offers events to skills, and resolves those that trigger. Other skills can react before and after each of them.
/// Reactions are resolved first, depth first.
/// </summary>
internal sealed partial class SkillResolution(BattleController controller) : BattlePart(controller)
{
    /// <summary>The maximum depth of skills that react to each other. Normal content stays far below it.</summary>
    private const int MostNested = 64;

    /// <summary>The maximum number of resolved skills in a turn.</summary>
    private const int MostInTurn = 20_000;

    /// <summary>The skills that are being resolved, with one entry for each pass.</summary>
    private readonly List<AbstractSkill> _resolving = [];

    private float _soonestNonUiSkillEffect;
    private int _resolvedInTurn, _countedTurn = -1;
    private bool _hasLoggedLimit;

    // --- Triggered skills

    /// <summary>Returns the team's skills whose attempt succeeds, in the order of the team. Gambits are left out if knocked-out heroes take part.</summary>
    public List<AbstractSkill> EachSkill(BattleController.SkillTriggerAttempt lambda, bool ignoreKO) =>
        EachSkill(lambda, Battle.GetTeamHeroes(ignoreKO, includeProxy: true));

    public List<AbstractSkill> EachSkill(BattleController.SkillTriggerAttempt lambda, IEnumerable<BattleTeamHero> heroes)
    {
        var triggered = new List<AbstractSkill>();
        foreach (var hero in heroes.ToList())
            foreach (var skill in hero.Skills.ToArray())
                if (lambda(Battle, skill)) triggered.Add(skill);
        return triggered;
    }

    /// <summary>Returns the team's skills whose attempt succeeds. Those with lower priority values are asked first.</summary>
    public List<AbstractSkill> EachSkillByPriority(BattleController.SkillTriggerAttempt lambda)
    {
        var skills = new List<AbstractSkill>();
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true)) skills.AddRange(hero.Skills);
        return Attempt(skills, skill => lambda(Battle, (BattleHeroSkill)skill));
    }

    /// <summary>Returns the skills and sub-skills of enemies whose attempt succeeds, in the order of the enemies.</summary>
    /// <param name="enemiesToTrigger">Null for all of the wave and the mission's own.</param>
    public List<AbstractSkill> EachEnemySkill(BattleController.EnemySkillTriggerAttempt lambda, List<BattleEnemy>? enemiesToTrigger, bool allowDead)
    {
        if (Battle.CurrentWave is not { Enemies.Count: > 0 } wave) return [];
        var skills = new List<AbstractSkill>();
        foreach (var enemy in enemiesToTrigger ?? [.. wave.Enemies, Battle.MissionProxyEnemy])
        {
            if (!allowDead && enemy.CurrentHealthPoints <= 0) continue;
            foreach (var skill in enemy.Skills) skill.AddAll(skills);
        }
        return skills.FindAll(skill => lambda(Battle, skill));
    }

    /// <summary>Returns the skills of the wave and of the mission whose attempt succeeds. Those with lower priority values are asked first.</summary>
    public List<AbstractSkill> EachEnemySkillByPriority(BattleController.EnemySkillTriggerAttempt lambda, bool allowDead)
    {
        if (Battle.CurrentWave is not { Enemies.Count: > 0 } wave) return [];
        var skills = new List<AbstractSkill>();
        foreach (var enemy in wave.Enemies)
            if (allowDead || enemy.CurrentHealthPoints > 0) skills.AddRange(enemy.Skills);
        skills.AddRange(Battle.MissionProxyEnemy.Skills);
        return Attempt(skills, skill => lambda(Battle, skill));
    }

    /// <summary>Sorts the skills by priority, and returns those whose attempt succeeds. Each attempt sees the changes by earlier ones.</summary>
    private static List<AbstractSkill> Attempt(List<AbstractSkill> skills, Predicate<AbstractSkill> attempt)
    {
        // Skills of equal priority must keep their order.
        for (var i = 1; i < skills.Count; i++)
        {
            var (skill, to) = (skills[i], i);
            for (; to > 0 && skills[to - 1].SkillDesc.TriggerPriority > skill.SkillDesc.TriggerPriority; to--) skills[to] = skills[to - 1];
            skills[to] = skill;
        }
        return skills.FindAll(attempt);
    }

    // --- Resolution

    /// <summary>Resolves hero skills, and ends the wave if they have cleared it.</summary>
    /// <param name="skills">Null for all that are active.</param>
    public IEnumerator ResolveSkills(List<AbstractSkill>? skills, bool allowResponse)
    {
        if (skills is { Count: 0 }) yield break;
        var hadEnemies = HasLivingEnemies;
        yield return ActivateSkills(skills, allowResponse);
        if (ActiveStateName is BattlePhase.GamerWaitForFirstMatch or BattlePhase.PlayerReady)
        {
            yield return NotifyObservers(observer => observer.PreventBoardLock());
            foreach (var hero in Battle.TeamHeroes) SkillTurns.UpdateSkillsCharge(hero);
        }
        // Raid boss battles end differently.
        if (hadEnemies && !HasLivingEnemies && !TeamTurn.IsAttacking && ActiveStateName != BattlePhase.CollectDrops && GameMode != MissionParentType.RaidBoss)
            StateMachine.Send("collectDrops");
    }

    /// <summary>Resolves enemy skills. The team can only die at the end, not during the resolution.</summary>
    /// <param name="skills">Null for all of the wave and of the mission.</param>
    public IEnumerator ResolveEnemySkills(List<AbstractSkill>? skills, bool allowResponse)
    {
        if (skills is { Count: 0 }) yield break;
        var suspendDeath = Battle.CurrentTeamHealthPoints <= 0;
        if (suspendDeath) Battle.CurrentTeamHealthPoints = 1;
        yield return ActivateEnemySkills(skills, allowResponse);
        // Healing in the meantime is kept.
        if (!Endings.EndIfTeamDied() && suspendDeath) Battle.CurrentTeamHealthPoints = Math.Max(0, Battle.CurrentTeamHealthPoints - 1);
        if (ActiveStateName == BattlePhase.GamerWaitForFirstMatch) yield return NotifyObservers(observer => observer.PreventBoardLock());
    }

    /// <summary>Resolves skills of both sides, those of heroes first.</summary>
    public IEnumerator ResolveMixedSkills(List<AbstractSkill>? skills, bool allowResponse)
    {
        if (skills is not { Count: > 0 }) yield break;
        yield return ResolveSkills(skills.FindAll(static skill => skill is BattleHeroSkill), allowResponse);
        yield return ResolveEnemySkills(skills.FindAll(static skill => skill is BattleEnemySkill), allowResponse);
    }

    public bool HasLivingEnemies => Battle.CurrentWave?.Enemies.Exists(static enemy => enemy.CurrentHealthPoints > 0) == true;

    /// <summary>Resolves the queued effects of hero skills, with the reactions of other skills.</summary>
    public IEnumerator ActivateSkills(List<AbstractSkill>? bs, bool allowResponse)
    {
        List<AbstractSkill> skills = bs is null ? [.. Battle.GetActiveHeroSkills()] : [.. bs];
        foreach (var entry in skills)
        {
            var skill = (BattleHeroSkill)entry;
            if (IsHandled(skill)) continue;
            if (!skill.HasBattleActivations && !skill.ActivationResponse) skill.ResetGemCandidates();
            else if (MayResolve(skill)) yield return ActivateSkill(skill, allowResponse || bs is null);
        }
    }

    private IEnumerator ActivateSkill(BattleHeroSkill skill, bool allowResponse)
    {
        using var context = Formulas.Push(skill);
        using var mark = MarkResolving(skill);
        var activations = new TakenActivations(skill);
        if (skill.ActivationResponse && allowResponse) yield return Respond(skill, SkillTriggerType.HeroSkill);
        if (skill.Activated) skill.ResetGemCandidates();
        var resolveThese = new List<AbstractSkill>();
        foreach (var mechanic in activations.Update())
        {
            if (skill.Activated) yield return ResolveMechanic(Controller.HeroSkills, mechanic, resolveThese);
            if (EndEvent(mechanic) is { } info) yield return NotifyObservers(observer => observer.FXSkillEvent(skill, info));
        }
        skill.ClearBattleActivations();
        yield return skill.DrainMechanicWaits();
        if (!skill.ActivationResponse) yield break;
        yield return Respond(skill, SkillTriggerType.HeroSkillActivated);
        skill.ActivationResponse = false;
    }

    /// <summary>Resolves the queued effects of enemy skills, with the reactions of other skills.</summary>
    public IEnumerator ActivateEnemySkills(List<AbstractSkill>? bs, bool allowResponse)
    {
        List<AbstractSkill> skills = bs is null ? Battle.GetAllEnemySkills() : [.. bs];
        foreach (var entry in skills)
        {
            var skill = (BattleEnemySkill)entry;
            if (IsHandled(skill) || (!skill.Activated && !skill.HasBattleActivations)) continue;
            if (MayResolve(skill)) yield return ActivateEnemySkill(skill, allowResponse || bs is null);
        }
        yield return NotifyObservers(observer => observer.EnemyAttacksComplete());
    }

    private IEnumerator ActivateEnemySkill(BattleEnemySkill skill, bool allowResponse)
    {
        using var context = Formulas.Push(skill);
        using var mark = MarkResolving(skill);
        if (skill is { Activated: true, HasEnemyTarget: true, EnemyTarget.CurrentHealthPoints: <= 0 } && skill.Dispel())
            yield return ResolveEnemySkills([skill], true);
        var activations = new TakenActivations(skill);
        foreach (var mechanic in activations.All)
            if (IsEvent(mechanic, ConfigConstants.Activate))
                yield return NotifyObservers(observer => observer.FXEnemySkillEvent(skill, EventInfo(ConfigConstants.Activate)));
        if (skill is { Activated: true, ActivationResponse: true } && allowResponse) yield return Respond(skill, SkillTriggerType.EnemySkill);

        var (routines, resolveThese) = (new List<Routine>(), new List<AbstractSkill>());
        foreach (var mechanic in activations.Update())
        {
            if (skill.Activated) yield return ResolveMechanic(Controller.EnemySkills, mechanic, resolveThese);
            if (EndEvent(mechanic) is { } info) Launch(NotifyObservers(observer => observer.FXEnemySkillEvent(skill, info)), routines);
        }
        var isNew = skill is { Activated: true, ActivationResponse: true };
        if (isNew)
        {
            skill.ActivationResponse = false;
            Launch(NotifyObservers(observer => observer.EnemySkillActivated(skill)), routines);
        }
        yield return WaitForAll(routines);
        skill.ClearBattleActivations();
        if (skill.Activated) yield return Respond(skill, SkillTriggerType.EnemySkillActivated);
    }

    /// <summary>Errors of effects are logged, and the battle continues.</summary>
    private IEnumerator ResolveMechanic(LegacySkillEffectHandler table, ConsumableBattleMechanic mechanic, List<AbstractSkill> resolveThese)
    {
        Routine? routine = null;
        Exception? error = null;
        try
        {
            if (table.ResolveEffect(Controller, mechanic.Source, mechanic.Effect, resolveThese) is { } steps) routine = StartRoutineFast(steps);
        }
        catch (Exception thrown) { error = thrown; }
        if (routine is not null)
        {
            yield return routine.Outcome;
            error = routine.Error;
        }
        if (error is not null) World.Log.Error($"{mechanic.Source}: {mechanic.Effect.Type} failed: {error}");
        if (resolveThese.Count == 0) yield break;
        yield return ResolveMixedSkills(resolveThese, true);
        resolveThese.Clear();
    }

    /// <summary>Offers an activation to all other skills, those of the same side first.</summary>
    private IEnumerator Respond(AbstractSkill active, SkillTriggerType trigger)
    {
        var context = TriggerContext(trigger, vs: active is BattleHeroSkill heroSkill ? heroSkill.Owner : ((BattleEnemySkill)active).Owner);
        if (active is BattleHeroSkill)
        {
            yield return ResolveSkills(EachSkillByPriority((_, skill) => Reacts(skill)), true);
            yield return ResolveEnemySkills(EachEnemySkillByPriority((_, skill) => Reacts(skill), allowDead: false), true);
        }
        else
        {
            yield return ResolveEnemySkills(EachEnemySkillByPriority((_, skill) => Reacts(skill), allowDead: false), true);
            yield return ResolveSkills(EachSkillByPriority((_, skill) => Reacts(skill)), true);
        }

        bool Reacts(AbstractSkill skill)
        {
            if (skill == active || skill is { Activated: true, MultiProc: false }) return false;
            if (active is BattleHeroSkill hero) skill.SetTargetHeroSkill(hero);
            else skill.SetTargetEnemySkill((BattleEnemySkill)active);
            return skill.TryTrigger(context);
        }
    }

    private static bool IsEvent(ConsumableBattleMechanic mechanic, string name) =>
        mechanic.Effect.Type == SkillEffectType.Event && mechanic.Effect.Event == name;

    /// <summary>Returns the data of the event that notifies views of the end of a skill. Null for other effects.</summary>
    private static Dictionary<string, object?>? EndEvent(ConsumableBattleMechanic mechanic) =>
        IsEvent(mechanic, ConfigConstants.Deactivate) || IsEvent(mechanic, ConfigConstants.Dispel) ? EventInfo(mechanic.Effect.Event!) : null;

    private static Dictionary<string, object?> EventInfo(string name) => new() { ["eventname"] = name };

    // --- Limits

    /// <summary>Whether the skill can be resolved now. Otherwise it stays queued for a later pass.</summary>
    private bool MayResolve(AbstractSkill skill)
    {
        if (_countedTurn != Battle.MoveCount) (_countedTurn, _resolvedInTurn, _hasLoggedLimit) = (Battle.MoveCount, 0, false);
        if (_resolving.Count < MostNested && ++_resolvedInTurn <= MostInTurn) return true;
        if (!_hasLoggedLimit)
            World.Log.Error($"{skill} has to wait: skills answer each other without end, at last {string.Join(", ", _resolving.TakeLast(4))}");
        _hasLoggedLimit = true;
        return false;
    }

    private ResolvingMark MarkResolving(AbstractSkill skill)
    {
        _resolving.Add(skill);
        return new(_resolving, skill);
    }

    /// <summary>Whether the skill is still being shown by another pass, and has no new effects.</summary>
    private bool IsHandled(AbstractSkill skill) => !skill.HasBattleActivations && ContextContainsSkill(skill);

    /// <summary>Whether the skill is being resolved now.</summary>
    public bool ContextContainsSkill(AbstractSkill targetSkill) => _resolving.Contains(targetSkill);

    /// <summary>Passes that wait may end in any order.</summary>
    private readonly struct ResolvingMark(List<AbstractSkill> resolving, AbstractSkill skill) : IDisposable
    {
        public void Dispose() => resolving.RemoveAt(resolving.LastIndexOf(skill));
    }

    // --- Delay

    /// <summary>Delays the effects of skills on the board while an announcement is visible.</summary>
    public void DelaySkillResolution(float secondsFromNow) => _soonestNonUiSkillEffect = Math.Max(_soonestNonUiSkillEffect, (float)Clock.Time + secondsFromNow);

    public IEnumerator WaitForDelayedSkillResolution()
    {
        while (Clock.Time < _soonestNonUiSkillEffect) yield return null;
    }
}
