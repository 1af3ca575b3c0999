using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Charges the team's skills by matches, and fires them when the player taps heroes.</summary>
internal sealed partial class SkillTurns
{
    private int _skillWait;
    private Routine? _skillActivator;

    /// <summary>The queue of tapped heroes whose skills will fire.</summary>
    public BattleSkillTapQueue TapQueue { get; } = new();

    /// <summary>The hero whose tapped skill is about to fire, or null.</summary>
    public BattleTeamHero? TapSkillActivationHero { get; private set; }

    public bool SkillActivatorIsRunning => _skillActivator is { Ended: false };

    private readonly record struct Egg(string Name, AbstractSkill? Source);

    // --- Charge

    /// <summary>Consumes the statuses of the matched gems, and charges skills by the match.</summary>
    public IEnumerator ScoreSkills(IMatchInfo match)
    {
        var eggs = new Queue<Egg>();
        foreach (var gem in (BoardGem[])[.. match.InfoGetGems(), .. match.InfoGetSpecialGems()])
        {
            if (gem.Status is not { } status) continue;
            if (status.Status == GemStatus.Charge) yield return GemCharge(gem);
            gem.ClearGemStatus(removed: true);
            if (!string.IsNullOrEmpty(status.SkillEffect.Egg)) eggs.Enqueue(new(status.SkillEffect.Egg, status.OwnerSkill as AbstractSkill));
        }
        yield return NotifyObservers(observer => observer.UpdateBoardStatus());
        while (eggs.TryDequeue(out var egg)) yield return HatchEgg(egg.Name, gemmatched: true, egg.Source);

        if (match is not { MatchType: MatchType.Group or MatchType.CriticalStrike, MatchGroup: { } group }) yield break;
        var (length, gems) = (match.InfoGetMatchLength(), match.InfoGetGems());
        var matched = new SkillTriggerContext(SkillTriggerType.Match, Formulas)
        {
            Value = length, Affinity = gems.Count > 0 ? gems[0].Affinity : group.Affinity, EventName = "", LastGemCount = length,
        };
        var (activatedSkills, routines) = (new List<AbstractSkill>(), new List<Routine>());
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true))
        {
            foreach (var skill in hero.ChargeSkills(group))
            {
                if (skill.TryTrigger(matched)) activatedSkills.Add(skill);
                Launch(NotifyTeamHeroSkillChargeChanged(skill), routines);
            }
        }
        yield return WaitForAll(routines);
        yield return Skills.ResolveSkills(activatedSkills, true);
    }

    private IEnumerator GemCharge(BoardGem gem)
    {
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true))
            foreach (var skill in hero.ChargeGem(gem)) yield return NotifyTeamHeroSkillChargeChanged(skill);
    }

    /// <summary>Notifies the views that the charge of a skill has changed.</summary>
    public IEnumerator NotifyTeamHeroSkillChargeChanged(BattleHeroSkill skill) =>
        CountWait(NotifyObservers(observer => observer.TeamHeroSkillChargeChanged(skill)));

    /// <summary>Notifies the views that a skill is charged.</summary>
    public IEnumerator NotifyTeamHeroSkillCharged(BattleHeroSkill skill) => CountWait(NotifyObservers(observer => observer.TeamHeroSkillsCharged(skill)));

    private IEnumerator CountWait(IEnumerator notification)
    {
        _skillWait++;
        try { yield return notification; }
        finally { _skillWait--; }
    }

    /// <summary>Notifies the views that the charge of the hero's active skill has changed, without waiting for them.</summary>
    public void UpdateSkillsCharge(BattleTeamHero hero)
    {
        if (hero.ActiveSkill is { } skill) StartRoutineFast(NotifyTeamHeroSkillChargeChanged(skill));
    }

    /// <summary>Waits until the views have shown all changes of charge.</summary>
    public IEnumerator WaitForSkillFX()
    {
        while (_skillWait > 0) yield return null;
    }

    // --- Taps

    /// <summary>Called when the player has tapped the card of a hero.</summary>
    public void HandleHeroSkillTap(IBattleTeamHeroView heroView)
    {
        if (MayTap(heroView.Hero)) TapQueue.TapHero(heroView, BattleTeamView.Live());
    }

    /// <summary>Like the overload for cards, for battles without a screen.</summary>
    public void HandleHeroSkillTap(BattleTeamHero hero)
    {
        if (MayTap(hero)) TapQueue.TapHero(hero, BattleTeamView.Live());
    }

    private bool MayTap(BattleTeamHero hero)
    {
        if (hero == Battle.MissionProxyHero) return false;
        if (hero != TapSkillActivationHero) return true;
        World.Log.Info($"TapSkill skill activation in progress; skipping {hero}");
        return false;
    }

    /// <summary>Clears the queue. A skill that is already firing continues.</summary>
    public void CancelTapQueue()
    {
        TapQueue.Clear(BattleTeamView.Live());
        TapSkillActivationHero = null;
    }

    /// <summary>Begins to fire the skill of the first hero in the queue that can. Heroes before it leave the queue.</summary>
    /// <returns>Whether a skill was started.</returns>
    public bool TriggerTappedHeroSkill()
    {
        if (Waves.IsSpawning) return false;
        while (TapQueue.GetFrontHero() is { } hero)
        {
            TapQueue.ActivateFrontHero(BattleTeamView.Live());
            var canFire = hero.Skills.Exists(skill => skill.CanTrigger(Battle, SkillResolution.TriggerContext(SkillTriggerType.HeroTap, vs: skill.Owner)));
            if (canFire)
            {
                if (SkillActivatorIsRunning) World.Log.Error("Skill already activating");
                TapSkillActivationHero = hero;
                _skillActivator = StartRoutineFast(SkillActivator());
                Controller.AddDebugWait(_skillActivator);
            }
            TapQueue.RemoveFrontHero(BattleTeamView.Live());
            World.Log.Info($"TapSkill consumed {(hero is BattleTeamGambit gambit ? gambit.ConfigRelic?.RelicId : hero.ConfigHero?.HeroId)}");
            if (canFire) return true;
        }
        return false;
    }

    /// <summary>Fires the skills of the tapped hero. The turn flow resolves them.</summary>
    private IEnumerator SkillActivator()
    {
        try
        {
            yield return Controller.WaitDebug();
            do yield return null; while (Waves.IsSpawning);
            var wave = Battle.CurrentWaveIdx;
            // The player may have cancelled it meanwhile.
            if (TapSkillActivationHero is null) yield break;
            yield return null;
            if (TapSkillActivationHero is not { } hero || !Skills.HasLivingEnemies || wave != Battle.CurrentWaveIdx) yield break;
            TapSkillActivationHero = null;
            var tap = SkillResolution.TriggerContext(SkillTriggerType.HeroTap, vs: hero);
            var triggered = hero.Skills.ToArray().Where(skill => skill.TryTrigger(tap)).ToList();
            if (triggered.Count == 0) yield break;
            foreach (var skill in triggered) StartRoutineFast(NotifyTeamHeroSkillChargeChanged(skill));
            yield return NotifyObservers(observer => observer.GamerTapHero(hero));
            StateMachine.Send("tapQueueActivation");
            yield return null;
        }
        finally { TapSkillActivationHero = null; }
    }

    public IEnumerator TryTapQueueHandler()
    {
        while (SkillActivatorIsRunning) yield return null;
        TriggerTappedHeroSkill();
        yield return Controller.WaitDebug();
    }
}
