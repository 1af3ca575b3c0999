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

    /// <summary>Of both sides, but only skills that are bound to the same target as this one.</summary>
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
    /// Skills of the proxy are for the whole mission, or instances that stay on an enemy: then it is that enemy that the
    /// dispelling skill has to reach. Skills of ordinary enemies are open to all.
    /// </summary>
    internal static bool MayDispel(AbstractSkill skill, BattleEnemySkill other)
    {
        if (!other.Owner.IsProxy || other.Owner.CurrentHealthPoints <= 0) return true;
        return CanReach(skill, other is { HasEnemyTarget: true, EnemyTarget: { } bound } ? bound : other.Owner);
    }

    internal static bool IsOfType(AbstractSkill skill, SkillEffect effect) => effect.Skill is { } type && skill.SkillDesc.Types.Contains(type);

    /// <returns>Whether that was the last one that the count allows.</returns>
    private static bool Dispel(AbstractSkill skill, List<AbstractSkill> resolveThese, ref int budget)
    {
        skill.Dispel();
        resolveThese.Add(skill);
        return budget > 0 && --budget == 0;
    }
}
