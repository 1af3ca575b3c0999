using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Applies healing by skills, for the team and for enemies.</summary>
internal sealed partial class SkillActions
{
    /// <summary>Applies the heal that effects have added to <see cref="Battle.SkillTeamHealthPointsIncrease"/>, and offers it to all skills.</summary>
    /// <param name="skill">Null discards the heal.</param>
    public IEnumerator SkillHealPlayer(AbstractSkill? skill)
    {
        var pending = Battle.SkillTeamHealthPointsIncrease;
        if (pending == 0) yield break;
        using var context = Formulas.Push(ExprOp.HEAL, pending);
        var heal = Math.Floor(RecoveryFactor() * pending);
        if (skill is BattleHeroSkill heroSkill) Battle.ApplyTeamHealthChange(heal, null, [heroSkill], null, null);
        else if (skill is BattleEnemySkill enemySkill) Battle.ApplyTeamHealthChange(heal, null, null, enemySkill, null);
        yield return EnemyTurn.NotifyTeamHealth(Battle.CurrentTeamHealthPoints);
        Battle.SkillTeamHealthPointsIncrease = 0;

        var healed = SkillResolution.TriggerContext(SkillTriggerType.PlayerHeal);
        yield return Skills.ResolveSkills(Skills.TriggeredHeroSkills(healed), true);
        yield return Skills.ResolveEnemySkills(Skills.TriggeredEnemySkills(healed), true);
    }

    /// <summary>Enemy skills can reduce the team's healing.</summary>
    private double RecoveryFactor()
    {
        var factor = Battle.PowerAttackMultiplier;
        foreach (var skill in Battle.GetActiveEnemySkills())
        {
            using var context = Formulas.Push(skill);
            foreach (var effect in skill.BattleSkillEffects)
                if (effect.Type == SkillEffectType.ModifyTeamRecoveryPercent) factor *= effect.ExValue;
        }
        return factor;
    }

    /// <summary>Heals the enemy that the skill is bound to, the owner of an enemy skill, or other possible targets of the skill.</summary>
    internal IEnumerator SkillHealEnemy(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        var value = effect.ExValue.Evaluated;
        var one = skill.HasEnemyTarget ? skill.EnemyTarget : null;
        if (one is null && effect.Type is SkillEffectType.HealAttackPercent or SkillEffectType.HealGems
            or SkillEffectType.HealEnemyPercent or SkillEffectType.HealEnemyFlat or SkillEffectType.HealEnemy)
        {
            var living = Battle.CurrentWave?.Enemies.FindAll(enemy => enemy.CurrentHealthPoints > 0) ?? [];
            living.Shuffle(Random);
            foreach (var enemy in living.Where(skill.CanApplyToEnemy).Take(Math.Max(1, (int)effect.ExCount)))
                HealEnemy(enemy, skill, effect.Type, value);
        }
        else if ((one ?? (skill as BattleEnemySkill)?.Owner) is { } single) HealEnemy(single, skill, effect.Type, value);
        else
        {
            World.Log.Warning($"Skill {skill} could not heal untargeted enemy");
            yield break;
        }
        yield return NotifyObservers(observer => observer.EnemyHealthChanged());
    }

    private void HealEnemy(BattleEnemy enemy, AbstractSkill skill, SkillEffectType type, double value)
    {
        var amount = type switch
        {
            SkillEffectType.HealAttackPercent => Math.Round(value * OwnerAttack(skill)),
            SkillEffectType.HealGems => Math.Round(value * skill.LastGemCount),
            SkillEffectType.HealEnemyPercent => Math.Round(value * enemy.CurrentHealthPoints),
            _ => value,
        };
        Battle.POWEnemyHealthChange(enemy, enemy.CurrentHealthPoints, amount, skill, null);
        enemy.CurrentHealthPoints = Math.Clamp(enemy.CurrentHealthPoints + amount, 0, enemy.MaxHealthPoints);
    }

    private static double OwnerAttack(AbstractSkill skill) => skill switch
    {
        BattleHeroSkill heroSkill => heroSkill.Owner.AttackPoints,
        BattleEnemySkill enemySkill => enemySkill.Owner.AttackPoints,
        _ => 1,
    };
}
