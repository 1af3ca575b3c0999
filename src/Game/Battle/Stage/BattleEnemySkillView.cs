using System.Collections;

namespace QV;

/// <summary>The effects of one enemy skill.</summary>
public sealed class BattleEnemySkillView : BattleSkillView
{
    private readonly OrderedMap<BattleEnemy, BattleEnemyView> _enemyViews = [];

    public BattleEnemySkill Skill { get; private set; } = null!;

    public void Setup(BattleEnemySkill skill, BattleView stage)
    {
        (Skill, BattleView) = (skill, stage);
        if (skill.Owner is { } owner && stage.GetBattleEnemyViews().TryGetValue(owner, out var view)) _enemyViews[owner] = view;
        CreateSkillFX(skill);
    }

    public IEnumerator SkillFXAnnounce() => SkillFXEvent(
        Skill, new() { ["eventname"] = "Announce", ["enemies"] = new List<BattleEnemy> { Skill.Owner! } }, _enemyViews);
}
