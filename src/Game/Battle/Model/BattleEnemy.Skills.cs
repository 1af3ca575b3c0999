using QV.Config;

namespace QV;

public sealed partial class BattleEnemy : ISkillOwner<EnemySkill>
{
    public List<AbstractSkill> Skills { get; } = [];

    /// <summary>The skills that players see before the battle.</summary>
    public List<EnemySkill> IntelUiSkills { get; } = [];

    /// <summary>Returns the activated skills with their activated descendants.</summary>
    public List<AbstractSkill> GetActiveSkills()
    {
        var active = new List<AbstractSkill>();
        foreach (var skill in Skills) skill.AddActive(active);
        return active;
    }

    public List<AbstractSkill> GetAllSkills() => [.. Skills];

    public void AddSkillInstance(AbstractSkill skill) => Skills.Add(skill);

    public void RemoveSkillInstance(AbstractSkill skill) => Skills.Remove(skill);

    /// <summary>Offers an event to every skill. Iterates over a copy, since skills may end meanwhile.</summary>
    /// <returns>The skills for which the attempt returned true.</returns>
    public List<AbstractSkill> EachSkill(Func<Battle, AbstractSkill, bool> lambda, bool allowDead) =>
        CurrentHealthPoints > 0 || allowDead ? GetAllSkills().FindAll(skill => lambda(Battle!, skill)) : [];

    private void AddSkill(EnemySkill skill, double power) => Skills.Add(new BattleEnemySkill(Battle, skill, this, power, AbstractSkill.EndlessLife));

    private void AddDefenderSkills(List<Profile.Relic>? relics)
    {
        foreach (var relic in relics ?? [])
        {
            if (!relic.CanApplyToDefender(Enemy, hideInUi: false)) continue;
            foreach (var skill in relic.ConfigRelic.DefenderSkills)
            {
                AddSkill(skill, relic.SkillPower);
                if (!skill.HideInUi) IntelUiSkills.Add(skill);
            }
        }
    }

    IEnumerable<IBattleSkill> ISkillOwner<EnemySkill>.Skills => Skills;

    IBattleSkill ISkillOwner<EnemySkill>.CreateSkill(EnemySkill skill) =>
        new BattleEnemySkill(Battle, skill, this, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
}
