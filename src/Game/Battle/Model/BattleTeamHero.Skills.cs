using QV.Config;

namespace QV;

public partial class BattleTeamHero : ISkillOwner<Skill>
{
    /// <summary>The skills in the order of their creation.</summary>
    public List<BattleHeroSkill> Skills { get; } = [];

    /// <summary>The skill that the player fires with a tap.</summary>
    public BattleHeroSkill? ActiveSkill { get; set; }

    /// <summary>Returns the activated skills, each followed by its activated descendants, last child first.</summary>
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

    /// <summary>The skill whose charge is shown on the card.</summary>
    public virtual BattleHeroSkill? GetMeteredSkill() => ActiveSkill;

    /// <summary>Creates the skills for a battle with these situations. Only leaders and helpers have their leader skill.</summary>
    public virtual void CreateSkills(List<string> situationIds)
    {
        if (ConfigHero is not { } kind) return;
        foreach (var skill in IsLeader || IsHelper ? kind.AllSkills : kind.AllFilteredSkills)
        {
            if (!Situation.SkillAppliesToSituations(skill.SituationIds, situationIds)) continue;
            var battleSkill = new BattleHeroSkill(null, skill, this, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
            battleSkill.LoadSkillData();
            AddSkill(battleSkill);
            if (skill == kind.ActiveSkill) ActiveSkill = battleSkill;
        }
        if (Data.Settings.ActiveSkillsAreMultiproc) ActiveSkill?.SetMultiProc(true);
    }

    public void InitializeSkills() { }

    public void AddSkill(BattleHeroSkill skill) => Skills.Add(skill);

    public void RemoveSkill(BattleHeroSkill skill) => Skills.Remove(skill);

    /// <returns>The skills that the match has charged.</returns>
    public List<BattleHeroSkill> ChargeSkills(MatchGroup match) => Skills.FindAll(skill => skill.Charge(match));

    /// <summary>Charges skills by a gem with a charging status.</summary>
    public List<BattleHeroSkill> ChargeGem(BoardGem gem)
    {
        if (gem.Status is not { Status: GemStatus.Charge } status) return [];
        var percent = (float)status.Value;
        return Skills.FindAll(skill => skill.Charge(gem, percent));
    }

    public List<BattleHeroSkill> ChargeSkillsToMax() => Skills.FindAll(skill => skill.ChargeToMax());

    public List<BattleHeroSkill> DischargeSkills(float percent) => Skills.FindAll(skill => skill.Discharge(percent));

    IEnumerable<IBattleSkill> ISkillOwner<Skill>.Skills => Skills;

    IBattleSkill ISkillOwner<Skill>.CreateSkill(Skill skill) => new BattleHeroSkill(null, skill, this, AbstractSkill.OwnPower, AbstractSkill.EndlessLife);
}
