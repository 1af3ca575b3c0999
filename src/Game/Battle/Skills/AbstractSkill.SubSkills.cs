/*
 * Turns the skill ids of an effect into new skills. For each id, MakeSubSkills has SubSkillKind
 * work out power and duration, then takes one of three ways: heroes, living enemies of the current
 * wave, or no chosen target. For the first two, Choose filters and orders the candidates, and
 * MakeFor creates and binds one skill per target it returns. CreateProbe of the subclass does the
 * construction, so the caller still has to list the results with an owner.
 */
using QV.Config;

namespace QV;

/// <summary>Creates the skills of NewSkill and SubSkill effects, and sets their targets.</summary>
public abstract partial class AbstractSkill : IBattleSkill
{
    IEnumerable<IBattleSkill> IBattleSkill.CreateSubSkills(SkillEffect effect, bool menu) => CreateSubSkills(effect, menu);

    /// <summary>Creates the skills without adding them to an owner.</summary>
    /// <param name="reaches">Whether the skill of that id may be bound to the hero.</param>
    private protected List<AbstractSkill> MakeSubSkills(SkillEffect effect, bool menu, Func<string, BattleTeamHero, bool> reaches)
    {
        var subSkills = new List<AbstractSkill>();
        for (var i = 0; i < (effect.Skillids?.Count ?? 0); i++)
        {
            var kind = SubSkillKind.Evaluate(this, effect, i);
            int vsHeroes = effect.ExVsHeroes, vsEnemies = effect.ExVsEnemies;
            // Heroes win if both counts are above zero. A VsTrigger effect needs no count, since
            // the type of VsTarget selects the branch. In a menu both branches are skipped, so
            // Battle isn't touched.
            if (!menu && (vsHeroes > 0 || (effect.VsTrigger && VsTarget is BattleTeamHero)))
            {
                // Choose removes from and reorders the list it gets, so it is given this filtered
                // one and not the team's own.
                var heroes = Battle.TeamHeroes.FindAll(hero => (!hero.IsKOd || effect.IgnoreKO) && reaches(kind.Id, hero));
                subSkills.AddRange(MakeFor(kind, Choose(kind, heroes, vsHeroes, HasHeroTarget ? HeroTarget : null, BindToHero), BindToHero));
            }
            else if (!menu && (vsEnemies > 0 || (effect.VsTrigger && VsTarget is BattleEnemy)))
            {
                var enemies = Battle.CurrentWave?.Enemies.FindAll(enemy => enemy.CurrentHealthPoints > 0) ?? [];
                subSkills.AddRange(MakeFor(kind, Choose(kind, enemies, vsEnemies, HasEnemyTarget ? EnemyTarget : null, BindToEnemy), BindToEnemy));
            }
            else
                for (var count = Math.Max(1, (int)effect.ExCount); count > 0; count--) subSkills.Add(MakeWithoutTarget(kind));
        }
        return subSkills;
    }

    private AbstractSkill Make(SubSkillKind kind)
    {
        var skill = CreateProbe(kind.Id, kind.Power, kind.Duration);
        // A NewSkill effect can lengthen the activation but not shorten it: with 2 configured
        // turns and a duration of 5 it lasts 5, with a duration of 1 it stays at 2.
        if (kind.Effect.Type == SkillEffectType.NewSkill) skill.EffectiveTurns = Math.Max(skill.EffectiveTurns, kind.Duration);
        return skill;
    }

    /// <summary>
    /// Select is lazy, so the skills come into being when AddRange enumerates the result. A second
    /// enumeration would create another set.
    /// </summary>
    private IEnumerable<AbstractSkill> MakeFor<T>(SubSkillKind kind, IEnumerable<T> targets, Action<AbstractSkill, T> bind) => targets.Select(target =>
    {
        var skill = Make(kind);
        bind(skill, target);
        return skill;
    });

    private AbstractSkill MakeWithoutTarget(SubSkillKind kind)
    {
        var skill = Make(kind);
        // A sub-skill shares the targets of its parent, including the flags that say whether they
        // are bound. Other skills get their target from the subclass.
        if (kind.Effect.Type == SkillEffectType.SubSkill)
        {
            skill.HeroTarget = HeroTarget;
            skill.EnemyTarget = EnemyTarget;
            skill.HasHeroTarget = HasHeroTarget;
            skill.HasEnemyTarget = HasEnemyTarget;
        }
        else BindToOwner(skill);
        return skill;
    }

    /// <summary>Chooses targets at random. Sub-skills of a bound skill are all bound to the same target.</summary>
    private IEnumerable<T> Choose<T>(SubSkillKind kind, List<T> candidates, int count, T? bound, Action<AbstractSkill, T> bind) where T : class
    {
        var effect = kind.Effect;
        if (effect.FilterByTrigger)
        {
            // One probe is rebound to each candidate in turn, and its OnInstance triggers decide
            // whether the candidate stays.
            var probe = CreateProbe(kind.Id, kind.Power, kind.Duration);
            candidates.RemoveAll(candidate =>
            {
                bind(probe, candidate);
                return !PassesOnInstance(probe);
            });
        }
        // Shuffling has to come before Prefer, or it would undo the order of preference.
        candidates.Shuffle(Formulas.Random);
        Prefer(candidates);
        // The target of the event replaces the list, but only if it survived the filters above.
        // The count becomes 1 whatever the effect says.
        if (effect.VsTrigger) (candidates, count) = (VsTarget is T target && candidates.Contains(target) ? [target] : [], 1);
        // With a bound target and a count of 3, all three sub-skills go to that target, provided
        // any candidate is left. Otherwise Take yields distinct entries, and fewer than count if
        // the list is short.
        return bound is not null && effect.Type == SkillEffectType.SubSkill && candidates.Count > 0 ? Enumerable.Repeat(bound, count) : candidates.Take(count);
    }

    private static void BindToHero(AbstractSkill skill, BattleTeamHero hero) => (skill.HasHeroTarget, skill.HeroTarget) = (true, hero);

    private static void BindToEnemy(AbstractSkill skill, BattleEnemy enemy) => (skill.HasEnemyTarget, skill.EnemyTarget) = (true, enemy);

    /// <summary>Moves the preferred targets to the front.</summary>
    private protected virtual void Prefer<T>(List<T> candidates) where T : class { }

    /// <summary>Binds an instance without a target.</summary>
    private protected abstract void BindToOwner(AbstractSkill skill);

    /// <summary>One of the skills that an effect creates.</summary>
    private readonly record struct SubSkillKind(SkillEffect Effect, string Id, double Power, int Duration)
    {
        /// <param name="index">The skill's index in the effect.</param>
        public static SubSkillKind Evaluate(AbstractSkill parent, SkillEffect effect, int index)
        {
            // Ids beyond the end of the power list use its first entry: with powers 10 and 20, the
            // third skill gets 10. Without a list, the parent's power applies.
            double power = effect.ExPower is { Count: > 0 } powers ? powers[index < powers.Count ? index : 0] : parent.Power;
            int duration = effect.ExDuration;
            // A negative duration means the turns the parent has left, and at least 1, because
            // TurnsRemaining is 0 while the parent is idle. A duration of 0 is kept.
            return new(effect, effect.Skillids![index], power, duration < 0 ? Math.Max(parent.TurnsRemaining, 1) : duration);
        }
    }
}
