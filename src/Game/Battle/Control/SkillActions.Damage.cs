using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies the damage of enemy skills to the team.</summary>
internal sealed partial class SkillActions
{
    /// <summary>The effect event that plays the enemy's attack animation.</summary>
    private const string EnemyAttackEvent = "EnemyAttack";

    internal IEnumerator? EnemySkillDamageHandler(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (skill is not BattleEnemySkill enemySkill) return null;
        var value = effect.ExValue.Evaluated;
        var damage = effect.Type switch
        {
            SkillEffectType.DamageSingleAttackPercent => Math.Round(value * enemySkill.Owner.AttackPoints),
            SkillEffectType.DamageSingleHealthPercent => Math.Round(value * Battle.CurrentTeamHealthPoints),
            SkillEffectType.DamageSingleHPPercent => Math.Round(value * enemySkill.Owner.CurrentHealthPoints),
            _ => value,
        };
        return EnemySkillAttack(enemySkill, damage, effect.Event == EnemyAttackEvent, effect.Type == SkillEffectType.DamageExact);
    }

    /// <summary>Damages the team by a skill. Unlike for normal attacks, a resistance of 0 or less changes nothing.</summary>
    /// <param name="exact">Whether resistances and shields are ignored.</param>
    public IEnumerator EnemySkillAttack(BattleEnemySkill source, double damage, bool animateAttack, bool exact)
    {
        var initialDamage = damage;
        var attacker = source is { HasEnemyTarget: true, EnemyTarget: { } bound } ? bound : source.Owner;
        foreach (var hero in Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true).ToList())
        {
            foreach (var skill in hero.Skills.ToArray())
            {
                using var context = Formulas.Push(skill);
                skill.ChargeOnDamage(Battle, attacker);
                skill.DamageReceived(Battle, attacker);
                if (skill.Activated && !exact) skill.MitigateDamage(ref damage, attacker);
            }
        }
        if (!exact)
        {
            if (Battle.CurrentTeamShieldPoints > 0 && damage > 0)
            {
                var blocked = Math.Min(Battle.CurrentTeamShieldPoints, damage);
                yield return NotifyObservers(observer => observer.ShieldBlock(blocked));
                Battle.CurrentTeamShieldPoints -= blocked;
                damage -= blocked;
            }
            if (EnemyTurn.TeamResistance is > 0 and var resistance) damage = Math.Round(resistance * damage);
        }
        Battle.POWEnemyAttack(attacker, damage, initialDamage == 0 ? 1 : damage / initialDamage, source);
        Battle.ApplyTeamHealthChange(-damage, null, null, source, null);
        yield return animateAttack
            ? EnemyTurn.DispatchEnemyAttack(attacker, Battle.CurrentTeamHealthPoints)
            : EnemyTurn.NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
        yield return NotifyObservers(observer => observer.EnemyAttacksComplete());
    }
}
