using Vantorial.Engine;

namespace QV;

/// <summary>Members that the views of skills bring with them. Delete this file when they are there.</summary>
public sealed partial class BattleView
{
    public void CreateSkillFX(BattleHeroSkill skill) { }

    public void RetireSkillFX(BattleHeroSkill skill) { }

    public SceneObject? GetIconForEnemySkill(BattleEnemySkill skill) => null;
}
