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
        var ids = effect.Skillids ?? [];
        for (var i = 0; i < ids.Count; i++)
        {
            var id = ids[i];
            double power = effect.ExPower is { Count: > 0 } powers ? powers[i < powers.Count ? i : 0] : Power;
            int duration = effect.ExDuration;
            if (duration < 0) duration = Math.Max(TurnsRemaining, 1);
            int vsHeroes = effect.ExVsHeroes, vsEnemies = effect.ExVsEnemies;
            if (!menu && (vsHeroes > 0 || (effect.VsTrigger && VsTarget is BattleTeamHero)))
            {
                var heroes = Battle.TeamHeroes.FindAll(hero => (!hero.IsKOd || effect.IgnoreKO) && reaches(id, hero));
                foreach (var hero in Choose(heroes, vsHeroes, HasHeroTarget ? HeroTarget : null, BindToHero)) BindToHero(Make(), hero);
            }
            else if (!menu && (vsEnemies > 0 || (effect.VsTrigger && VsTarget is BattleEnemy)))
            {
                var enemies = Battle.CurrentWave?.Enemies.FindAll(enemy => enemy.CurrentHealthPoints > 0) ?? [];
                foreach (var enemy in Choose(enemies, vsEnemies, HasEnemyTarget ? EnemyTarget : null, BindToEnemy)) BindToEnemy(Make(), enemy);
            }
            else
            {
                for (var count = Math.Max(1, (int)effect.ExCount); count > 0; count--)
                {
                    var skill = Make();
                    if (effect.Type == SkillEffectType.SubSkill)
                        (skill.HeroTarget, skill.EnemyTarget, skill.HasHeroTarget, skill.HasEnemyTarget) = (HeroTarget, EnemyTarget, HasHeroTarget, HasEnemyTarget);
                    else BindToOwner(skill);
                }
            }

            AbstractSkill Make()
            {
                var skill = CreateProbe(id, power, duration);
                if (effect.Type == SkillEffectType.NewSkill) skill.EffectiveTurns = Math.Max(skill.EffectiveTurns, duration);
                subSkills.Add(skill);
                return skill;
            }

            // Sub-skills of a bound skill are all bound to the same target.
            IEnumerable<T> Choose<T>(List<T> candidates, int count, T? bound, Action<AbstractSkill, T> bind) where T : class
            {
                if (effect.FilterByTrigger)
                {
                    var probe = CreateProbe(id, power, duration);
                    candidates.RemoveAll(candidate =>
                    {
                        bind(probe, candidate);
                        return !PassesOnInstance(probe);
                    });
                }
                candidates.Shuffle(Formulas.Random);
                Prefer(candidates);
                if (effect.VsTrigger) (candidates, count) = (VsTarget is T target && candidates.Contains(target) ? [target] : [], 1);
                return bound is not null && effect.Type == SkillEffectType.SubSkill && candidates.Count > 0 ? Enumerable.Repeat(bound, count) : candidates.Take(count);
            }
        }
        return subSkills;
    }

    private static void BindToHero(AbstractSkill skill, BattleTeamHero hero) => (skill.HasHeroTarget, skill.HeroTarget) = (true, hero);

    private static void BindToEnemy(AbstractSkill skill, BattleEnemy enemy) => (skill.HasEnemyTarget, skill.EnemyTarget) = (true, enemy);

    /// <summary>Moves the preferred targets to the front.</summary>
    private protected virtual void Prefer<T>(List<T> candidates) where T : class { }

    /// <summary>Binds an instance without a target.</summary>
    private protected abstract void BindToOwner(AbstractSkill skill);
}
