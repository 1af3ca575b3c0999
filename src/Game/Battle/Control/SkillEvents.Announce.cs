using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Announces skills to the player.</summary>
internal sealed partial class SkillEvents
{

    /// <summary>Announces a skill over the team or the enemy; skills of relics and scrolls are shown as cards beside the board.</summary>
    internal IEnumerator? AnnounceSkill(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (skill is BattleEnemySkill enemySkill) return NotifyObservers(observer => observer.FXEnemySkillAnnounce(enemySkill, effect));
        var heroSkill = (BattleHeroSkill)skill;
        if (heroSkill.Owner is not BattleTeamGambit && (skill.Relic is not null || skill.Scroll is not null))
            Controller.SkillScreen?.AnimateGearSkillAnnounce(heroSkill, effect);
        // The skill continues, and waits for the announcement at its end.
        else if (StartRoutineFast(NotifyObservers(observer => observer.AnnounceSkill(heroSkill, effect))) is { } routine)
            skill.AddMechanicsWait(routine.SuppressErrorReport());
        return null;
    }

    internal IEnumerator? CalloutEffect(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese) =>
        effect.AssetAsset is null ? null : Controller.SkillScreen?.PlayCallout(skill, effect.AssetAsset);

    // --- Views

    /// <summary>Returns null if there is nothing to wait for.</summary>
    public IEnumerator? CreateSkillView(AbstractSkill skill)
    {
        if (skill is BattleEnemySkill enemySkill) return NotifyObservers(observer => observer.CreateEnemySkillView(enemySkill));
        BattleView.Live()?.CreateSkillFX((BattleHeroSkill)skill);
        return null;
    }

    public IEnumerator CleanUpSkillView(BattleHeroSkill skill) => NotifyObservers(observer => observer.CleanUpSkillView(skill));

    public void RetireSkillFX(BattleHeroSkill skill) => BattleView.Live()?.RetireSkillFX(skill);
}
