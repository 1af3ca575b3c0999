using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Offers the events of a battle to the skills of one side, and resolves those that trigger.</summary>
internal sealed partial class SkillResolution
{
    public static SkillTriggerContext TriggerContext(
        SkillTriggerType trigger, double value = 0, IExpressionContextProvider? vs = null, double lastDamage = 0) =>
        new(trigger, Formulas) { Value = value, Affinity = AffinityID.Any, EventName = "", Vs = vs, LastDamage = lastDamage };

    public static SkillTriggerContext TriggerContext(
        EnemySkillTriggerType trigger, double value = 0, IExpressionContextProvider? vs = null, double lastDamage = 0) =>
        new((int)trigger, Formulas) { Value = value, Affinity = AffinityID.Any, EventName = "", Vs = vs, LastDamage = lastDamage };

    public List<AbstractSkill> TriggeredHeroSkills(SkillTriggerContext context) =>
        EachSkillByPriority((_, skill) => skill.TryTrigger(context));

    /// <summary>Skills of dead enemies are left out.</summary>
    public List<AbstractSkill> TriggeredEnemySkills(SkillTriggerContext context) =>
        EachEnemySkillByPriority((_, skill) => skill.TryTrigger(context), allowDead: false);

    public IEnumerator ResolveHeroSkills(SkillTriggerType trigger) => ResolveSkills(TriggeredHeroSkills(TriggerContext(trigger)), true);

    public IEnumerator ResolveEnemySkills(EnemySkillTriggerType trigger) => ResolveEnemySkills(TriggeredEnemySkills(TriggerContext(trigger)), true);

    public IEnumerator ResolvePendingHeroSkills() => ResolveSkills(null, true);

    public IEnumerator ResolvePendingEnemySkills() => ResolveEnemySkills(null, true);
}
