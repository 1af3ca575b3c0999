using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Offers the events of a battle to the skills of one side, and resolves those that trigger.</summary>
public sealed partial class BattleController
{
    private static SkillTriggerContext TriggerContext(
        SkillTriggerType trigger, double value = 0, IExpressionContextProvider? vs = null, double lastDamage = 0) =>
        new(trigger, Formulas) { Value = value, Affinity = AffinityID.Any, EventName = "", Vs = vs, LastDamage = lastDamage };

    private static SkillTriggerContext TriggerContext(
        EnemySkillTriggerType trigger, double value = 0, IExpressionContextProvider? vs = null, double lastDamage = 0) =>
        new((int)trigger, Formulas) { Value = value, Affinity = AffinityID.Any, EventName = "", Vs = vs, LastDamage = lastDamage };

    private List<AbstractSkill> TriggeredHeroSkills(SkillTriggerContext context) =>
        EachSkillByPriority((_, skill) => skill.TryTrigger(context));

    /// <summary>Skills of dead enemies are left out.</summary>
    private List<AbstractSkill> TriggeredEnemySkills(SkillTriggerContext context) =>
        EachEnemySkillByPriority((_, skill) => skill.TryTrigger(context), allowDead: false);

    private IEnumerator ResolveHeroSkills(SkillTriggerType trigger) => ResolveSkills(TriggeredHeroSkills(TriggerContext(trigger)), true);

    private IEnumerator ResolveEnemySkills(EnemySkillTriggerType trigger) => ResolveEnemySkills(TriggeredEnemySkills(TriggerContext(trigger)), true);

    private IEnumerator ResolvePendingHeroSkills() => ResolveSkills(null, true);

    private IEnumerator ResolvePendingEnemySkills() => ResolveEnemySkills(null, true);
}
