using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Heals the player's team. Amounts are whole numbers; the controller applies and shows them.</summary>
public sealed partial class LegacySkillEffectHandler
{
    internal IEnumerator HealPlayerPercent(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) =>
        HealShare(skill, effect, _battle.MaxTeamHealthPoints, "pMHP");

    internal IEnumerator? HealHeroPercent(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (skill is not BattleHeroSkill heroSkill)
        {
            _controller.World.Log.Warning($"Skill had no hero for healing percent: {skill}");
            return null;
        }
        var hero = skill is { HasHeroTarget: true, HeroTarget: { } target } ? target : heroSkill.Owner;
        return HealShare(skill, effect, hero.HealthRecoveryPoints, "heroRCV percent");
    }

    internal IEnumerator HealAttackPercent(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) =>
        HealShare(skill, effect, skill.LastAttack, "last attack percent");

    internal IEnumerator HealFlat(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) =>
        Heal(skill, Util.Floor(effect.ExValue.Evaluated));

    internal IEnumerator? HealGems(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (skill is not BattleHeroSkill) return null;
        var amount = Util.Round(effect.ExValue.Evaluated * skill.LastGemCount);
        _controller.World.Log.Info($"{skill.OwnerDisplay} healing {amount}, gems {effect.ExValue}*{skill.LastGemCount}.");
        return Heal(skill, amount);
    }

    private IEnumerator HealShare(AbstractSkill skill, SkillEffect effect, double whole, string nameOfWhole)
    {
        var amount = Util.Floor(effect.ExValue.Evaluated * whole);
        _controller.World.Log.Info($"{skill.OwnerDisplay} healing {amount}, {nameOfWhole} = {effect.ExValue}*{whole}.");
        return Heal(skill, amount);
    }

    private IEnumerator Heal(AbstractSkill skill, long amount)
    {
        _battle.SkillTeamHealthPointsIncrease += amount;
        return _controller.SkillActions.SkillHealPlayer(skill);
    }
}
