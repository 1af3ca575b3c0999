using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effects and status icons of the skills that a hero or an enemy has.</summary>
public abstract partial class BattleSkillView : Component
{
    public BattleView? BattleView { get; set; }

    /// <summary>Of the skill whose effects were made last.</summary>
    public AffinityID AffinityId { get; private set; }

    public void CreateSkillFX(AbstractSkill skill) => AffinityId = skill.SkillAffinity;

    public void CleanUp() { }

    /// <summary>The newest status icon of the first skill that has one, or null.</summary>
    public SceneObject? GetIcon() => null;

    /// <summary>Plays an event on all effects of a skill and waits for them.</summary>
    public IEnumerator SkillFXEvent(AbstractSkill skill, Dictionary<string, object?> info, OrderedMap<BattleEnemy, BattleEnemyView> enemyViews) => RoutineUtil.Nothing();
}
