using System.Collections.Frozen;
using QV.Config;

namespace QV;

/// <summary>A skill of the player's side: of a hero, a relic, a scroll, a gambit or the mission.</summary>
public sealed partial class BattleHeroSkill : AbstractSkill
{
    private static readonly FrozenDictionary<SkillEffectType, SkillEffectImp> EffectMap = SkillEffectTable.Activations(forEnemies: false);

    private short? _instanceId;
    private bool _isKilled;

    public BattleTeamHero Owner { get; private set; }
    public Skill Skill { get; }

    public bool ResetsOnWaveClear { get; }

    /// <summary>Whether it is a leader skill, which only leaders and helpers have.</summary>
    public bool Leadership { get; }

    /// <summary>Whether the skill can be fired without a charge.</summary>
    public bool AnonymousCharge { get; }

    /// <summary>Whether the skill belongs to the mission.</summary>
    public bool IsMissionSkill { get; init; }

    /// <summary>The enemy that it killed last.</summary>
    public BattleEnemy? LastKilled { get; private set; }

    /// <param name="b">Null before the battle is created, and on cards.</param>
    /// <param name="pow"><see cref="AbstractSkill.OwnPower"/> for that of the configuration.</param>
    /// <param name="life">The number of idle turns after which it ends.</param>
    public BattleHeroSkill(Battle? b, Skill pskill, BattleTeamHero who, double pow, int life) : base(b?.Data ?? who.Data)
    {
        (Owner, Skill) = (who, pskill);
        SetBattle(b);
        Init(life, pow);
        ResetsOnWaveClear = pskill.SkillEffects!.Exists(effect => effect.Type == SkillEffectType.ResetOnWaveClear);
        var triggers = pskill.SkillTriggers!;
        Leadership = triggers.Exists(trigger => trigger.Type == SkillTriggerType.Leadership);
        if (Leadership && triggers.Count == 1) EffectiveTurns = int.MaxValue;
        Activatable = triggers.Exists(trigger => trigger.Type == SkillTriggerType.HeroTap);
        AnonymousCharge = Activatable && !triggers.Exists(trigger => trigger.Type == SkillTriggerType.ChargePercentGreaterEqual);
    }

    public override ISkillDescriptor SkillDesc => Skill;
    public override string SkillId => Skill.SkillId!;
    public override string OwnerDisplay => Owner.Display;
    public override AffinityID OwnerAffinity => Owner.AffinityId;
    public override bool IsDetached => !Owner.Skills.Contains(this);
    protected override ISkillTarget OwnerTarget => Owner;
    protected override IExpressionContextProvider OwnerSource => Owner;
    protected override IReadOnlyDictionary<SkillEffectType, SkillEffectImp> GetEffectMap() => EffectMap;

    /// <summary>Always false, since the skill is removed from its owner immediately.</summary>
    public override bool NeedsKill { get => false; set { } }

    /// <summary>The skill's number in the ledger, assigned on first access.</summary>
    public short InstanceId => _instanceId ??= Battle.NextSkillInstanceId();

    public void SetOwner(BattleTeamHero hero) => Owner = hero;

    public void SetKilled(BattleEnemy? enemy) => LastKilled = enemy;

    public override Asset? GetIcon() => Skill.GetIconAssetForAffinity((int)Owner.AffinityId);

    protected override AbstractSkill CreateProbe(string skillId, double power, int life) =>
        new BattleHeroSkill(Battle, Data.Skills[skillId], Owner, power, life);

    public override void LoadSkillData() => LoadSkillData(Data, Skill);

    /// <summary>Throws if a skill that it can create or refers to is not in the configuration.</summary>
    public static void LoadSkillData(Data data, Skill record) => _ = Reach(data, record, includeTriggers: true).Count();

    private protected override IEnumerable<ISkillDescriptor> ReachableSkills(bool includeTriggers) => Reach(Data, Skill, includeTriggers);

    private static IEnumerable<Skill> Reach(Data data, Skill record, bool includeTriggers) =>
        SkillRecords.Reach(record, data.Skills,
            includeTriggers ? static skill => skill.SkillTriggers!.Select(trigger => trigger.ForSkill) : null);

    protected override void Kill()
    {
        Activated = false;
        _isKilled = true;
        Parent?.Children.Remove(this);
        foreach (var child in Children.ToArray()) ((BattleHeroSkill)child).Kill();
        Owner.RemoveSkill(this);
        // Skills that instances create are always listed there.
        Battle?.MissionProxyHero.RemoveSkill(this);
    }

    protected override double? OwnerValue(ExprOp key) => Owner.IsProxy ? null : key switch
    {
        ExprOp.HP => Owner.HealthPoints,
        ExprOp.RCV => Owner.HealthRecoveryPoints,
        ExprOp.ATK => Owner.AttackPoints,
        ExprOp.bHP => Owner.ConfigHero?.HealthBase,
        ExprOp.bRCV => Owner.ConfigHero?.RecoveryBase,
        ExprOp.bATK => Owner.ConfigHero?.AttackBase,
        ExprOp.LVL => Owner.TryGetValue(ExprOp.LVL, out var level) ? level : null,
        ExprOp.AWK => Owner.ProfileHero?.AwakeningLevel,
        _ => null,
    };

    // --- Sub-skills

    public override List<AbstractSkill> CreateSubSkills(SkillEffect effect, bool menu)
    {
        var subSkills = MakeSubSkills(effect, menu, (id, hero) => Data.Skills[id].CanApplyToHero(hero.ConfigHero, targetSelf: hero == Owner, GetGearTarget()));
        var belongsToInstance = BelongsToInstance;
        foreach (var skill in subSkills.Cast<BattleHeroSkill>())
        {
            (skill.Relic, skill.Scroll, skill.ScrollUI) = (Relic, Scroll, ScrollUI);
            if (effect.Type == SkillEffectType.SubSkill)
            {
                skill.Parent = this;
                Children.Add(skill);
                var owner = belongsToInstance && !menu ? Battle.MissionProxyHero : Owner;
                owner.AddSkill(skill);
            }
            else
            {
                if (!menu) Battle.MissionProxyHero.AddSkill(skill);
                skill.IsInstance = true;
            }
        }
        return subSkills;
    }

    private protected override void BindToOwner(AbstractSkill skill)
    {
        skill.SetHeroTarget(HeroTarget ?? Owner);
        skill.HasHeroTarget = true;
    }

    /// <summary>The selected enemy comes first.</summary>
    private protected override void Prefer<T>(List<T> candidates)
    {
        if (Battle.SelectedEnemy is not T selected || !candidates.Remove(selected)) return;
        candidates.Insert(0, selected);
    }
}
