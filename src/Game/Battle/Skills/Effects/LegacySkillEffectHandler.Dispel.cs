using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Ends active skills of one type before their time. A count of 0 or less means all of them.</summary>
public sealed partial class LegacySkillEffectHandler
{
    internal IEnumerator? DispelPlayerSkills(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        int budget = effect.ExCount;
        foreach (var other in _battle.GetActiveHeroSkills().ToList())
            if (other != skill && (other.Owner.IsProxy || MayTouch(other.Owner)) && IsOfType(other, effect) && Dispel(other, resolveThese, ref budget)) break;
        return null;

        bool MayTouch(BattleTeamHero owner) => skill switch
        {
            BattleHeroSkill heroSkill => heroSkill.CanApplyToHero(owner, targetSelf: owner == heroSkill.Owner),
            BattleEnemySkill enemySkill => enemySkill.CanApplyToFoe(owner),
            _ => true,
        };
    }

    /// <summary>Dispels skills of both sides that are bound to the same target as this one.</summary>
    internal IEnumerator? DispelTarget(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        int budget = effect.ExCount;
        foreach (var other in _battle.GetActiveEnemySkills())
        {
            if (other == skill || other.Target != skill.Target || !IsOfType(other, effect) || !MayDispel(skill, (BattleEnemySkill)other)) continue;
            if (Dispel(other, resolveThese, ref budget)) return null;
        }
        foreach (var other in _battle.GetActiveHeroSkills().ToList())
        {
            if (other == skill || other.Target != skill.Target || !IsOfType(other, effect)) continue;
            if (!other.Owner.IsProxy && !skill.CanApplyToHero(other.Owner)) continue;
            if (Dispel(other, resolveThese, ref budget)) return null;
        }
        return null;
    }

    /// <summary>
    /// The proxy's skills apply to the whole mission, or are instances that are bound to an enemy. In that case the
    /// dispelling skill must be able to affect that enemy. Skills of normal enemies can always be dispelled.
    /// </summary>
    internal static bool MayDispel(AbstractSkill skill, BattleEnemySkill other)
    {
        if (!other.Owner.IsProxy || other.Owner.CurrentHealthPoints <= 0) return true;
        return skill.CanApplyToEnemy(other is { HasEnemyTarget: true, EnemyTarget: { } bound } ? bound : other.Owner);
    }

    internal static bool IsOfType(AbstractSkill skill, SkillEffect effect) => effect.Skill is { } type && skill.SkillDesc.Types.Contains(type);

    /// <returns>Whether the maximum count is reached.</returns>
    private static bool Dispel(AbstractSkill skill, List<AbstractSkill> resolveThese, ref int budget)
    {
        skill.Dispel();
        resolveThese.Add(skill);
        return budget > 0 && --budget == 0;
    }
}
