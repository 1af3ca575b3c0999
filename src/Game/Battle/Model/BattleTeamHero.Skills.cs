using QV.Config;

namespace QV;

public partial class BattleTeamHero : ISkillOwner<Skill>
{
    /// <summary>In the order in which they were made.</summary>
    public List<BattleHeroSkill> Skills { get; } = [];

    /// <summary>The one that the player fires by a tap.</summary>
    public BattleHeroSkill? ActiveSkill { get; set; }

    /// <summary>Those that are activated, each followed by its activated descendants; the last child comes first.</summary>
    public List<BattleHeroSkill> ActivatedSkills
    {
        get
        {
            var activated = Skills.FindAll(skill => skill.Activated);
            for (var i = 0; i < activated.Count; i++)
                foreach (var child in activated[i].Children)
                    if (child.Activated) activated.Insert(i + 1, (BattleHeroSkill)child);
            return activated;
        }
    }

    /// <summary>Skills that are bound to an enemy end with it.</summary>
    public IEnumerable<BattleHeroSkill> ActiveSkills =>
        Skills.Where(skill => skill.Activated && (!skill.HasEnemyTarget || skill.EnemyTarget is { CurrentHealthPoints: > 0 }));

    /// <summary>The one whose charge its card shows.</summary>
    public virtual BattleHeroSkill? GetMeteredSkill() => ActiveSkill;

    /// <summary>Makes its skills for a battle with these situations. Those of the leader skill come from leaders and helpers alone.</summary>
    public virtual void CreateSkills(List<string> situationIds)
    {
        if (ConfigHero is not { } kind) return;
        foreach (var skill in IsLeader || IsHelper ? kind.AllSkills : kind.AllFilteredSkills)
        {
            if (!Situation.SkillAppliesToSituations(skill.SituationIds, situationIds)) continue;
            var made = new BattleHeroSkill(null, skill, this, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
            made.LoadSkillData();
            AddSkill(made);
            if (skill == kind.ActiveSkill) ActiveSkill = made;
        }
        if (Data.Settings.ActiveSkillsAreMultiproc) ActiveSkill?.SetMultiProc(true);
    }

    public void InitializeSkills() { }

    public void AddSkill(BattleHeroSkill skill) => Skills.Add(skill);

    public void RemoveSkill(BattleHeroSkill skill) => Skills.Remove(skill);

    /// <returns>The skills that the match has charged.</returns>
    public List<BattleHeroSkill> ChargeSkills(MatchGroup match) => Skills.FindAll(skill => skill.Charge(match));

    /// <summary>For gems with a status that charges.</summary>
    public List<BattleHeroSkill> ChargeGem(BoardGem gem)
    {
        if (gem.Status is not { Status: GemStatus.Charge } status) return [];
        float percent = status.SkillEffect.ExValue;
        return Skills.FindAll(skill => skill.Charge(gem, percent));
    }

    public List<BattleHeroSkill> ChargeSkillsToMax() => Skills.FindAll(skill => skill.ChargeToMax());

    public List<BattleHeroSkill> DischargeSkills(float percent) => Skills.FindAll(skill => skill.Discharge(percent));

    IEnumerable<IBattleSkill> ISkillOwner<Skill>.Skills => Skills;

    IBattleSkill ISkillOwner<Skill>.CreateSkill(Skill skill) => new BattleHeroSkill(null, skill, this, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
}
