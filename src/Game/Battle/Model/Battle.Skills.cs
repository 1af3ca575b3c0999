using QV.Config;

namespace QV;

public sealed partial class Battle
{
    // The number of activated skills by type, and all types of skills in the battle.
    public Dictionary<string, int> ActiveHeroSkillTypes { get; } = [];
    public BitSet<string> ActiveHeroTypes { get; set; } = null!;
    public Dictionary<string, int> ActiveEnemySkillTypes { get; } = [];
    public BitSet<string> ActiveEnemyTypes { get; set; } = null!;

    public void InitSkillTypes()
    {
        ActiveHeroTypes = Data.SkillTypeSet.Subset([]);
        ActiveEnemyTypes = Data.SkillTypeSet.Subset([]);
    }

    public void SkillActivated(AbstractSkill skill)
    {
        var (counts, types) = TypesLike(skill);
        foreach (var type in skill.TypeSet)
        {
            var count = counts.GetValueOrDefault(type);
            if (count == 0) types.Add(type);
            counts[type] = count + 1;
        }
    }

    public void SkillDeactivated(AbstractSkill skill)
    {
        var (counts, types) = TypesLike(skill);
        foreach (var type in skill.TypeSet)
        {
            var count = counts.GetValueOrDefault(type);
            if (count == 1) types.Remove(type);
            counts[type] = Math.Max(0, count - 1);
        }
    }

    /// <summary>Whether an activated skill of its side has one of its types.</summary>
    public bool ExclusiveTypes(AbstractSkill skill) => skill.TypeSet.Intersects(TypesLike(skill).Types);

    private (Dictionary<string, int> Counts, BitSet<string> Types) TypesLike(AbstractSkill skill) =>
        skill is BattleHeroSkill ? (ActiveHeroSkillTypes, ActiveHeroTypes) : (ActiveEnemySkillTypes, ActiveEnemyTypes);

    // --- Lists

    public IEnumerable<BattleHeroSkill> GetActiveHeroSkills() => GetTeamHeroes(ignoreKOd: true, includeProxy: true).SelectMany(hero => hero.ActiveSkills);

    public List<AbstractSkill> GetActiveEnemySkills()
    {
        var skills = MissionProxyEnemy.GetActiveSkills();
        foreach (var enemy in CurrentWave?.Enemies ?? []) skills.AddRange(enemy.GetActiveSkills());
        return skills;
    }

    /// <summary>Returns the skills of all enemies; none before the first wave.</summary>
    public List<AbstractSkill> GetAllEnemySkills()
    {
        if (CurrentWave is null) return [];
        var skills = new List<AbstractSkill>();
        foreach (var enemy in CurrentWave.Enemies) skills.AddRange(enemy.Skills);
        skills.AddRange(MissionProxyEnemy.Skills);
        return skills;
    }

    /// <summary>Returns the skills of living enemies and of the mission that could become active.</summary>
    public List<AbstractSkill> GetCandidateEnemySkills() =>
    [
        .. (CurrentWave?.Enemies ?? []).Where(static enemy => enemy.CurrentHealthPoints > 0).Append(MissionProxyEnemy)
            .SelectMany(static enemy => enemy.Skills).Where(static skill => skill is { Activated: false, NeedsKill: false }),
    ];

    // --- Conditions. In each, a target limits the count to skills that are bound to the same one.

    public bool ActiveStatus(string status, bool neg, int count, AbstractSkill? target) =>
        IsCount(
            ActiveSkills(target).Sum(skill => skill.BattleSkillEffects.Count(effect => effect.Type == SkillEffectType.Status && effect.Status == status)),
            neg, count);

    public bool ActiveEnemySkill(string type, bool neg, int count, AbstractSkill? target) =>
        IsCount(Limit(GetActiveEnemySkills(), target).Count(skill => skill.SkillDesc.Types.Contains(type)), neg, count);

    public bool ActiveHeroSkill(string type, bool neg, int count, AbstractSkill? target) =>
        IsCount(Limit(GetActiveHeroSkills(), target).Count(skill => skill.SkillDesc.Types.Contains(type)), neg, count);

    private static bool IsCount(int hits, bool fewer, int count) => hits >= Math.Max(1, count) != fewer;

    private IEnumerable<AbstractSkill> ActiveSkills(AbstractSkill? target) => Limit(GetActiveHeroSkills().Concat(GetActiveEnemySkills()), target);

    private static IEnumerable<AbstractSkill> Limit(IEnumerable<AbstractSkill> skills, AbstractSkill? target) =>
        target is null ? skills : skills.Where(skill => skill.Target == target.Target);
}
