/*
 * Ties an enemy's skill record to an owner in the battle and manages who lists it. The constructor
 * sets the owner but doesn't add the skill to its list; CreateSubSkills does so for the skills it
 * makes. Kill takes the skill off that list, hands instances and sub-skills to the mission proxy,
 * and goes on to the children. The overrides supply the base class with the record, icon, affinity
 * and formula values of an enemy.
 */
using System.Collections.Frozen;
using QV.Config;

namespace QV;

/// <summary>A skill of an enemy. Those that belong to no living enemy have the mission proxy as their owner.</summary>
public sealed partial class BattleEnemySkill : AbstractSkill
{
    private static readonly FrozenDictionary<SkillEffectType, SkillEffectImp> EffectMap = SkillEffectTable.Activations(forEnemies: true);

    /// <summary>
    /// Settable because Kill passes instances and sub-skills on to the mission proxy.
    /// </summary>
    public BattleEnemy Owner { get; set; }
    public EnemySkill Skill { get; }

    /// <inheritdoc cref="BattleHeroSkill(Battle?, Config.Skill, BattleTeamHero, double, int)"/>
    public BattleEnemySkill(Battle? b, EnemySkill pskill, BattleEnemy who, double pow, int life) : base(b?.Data ?? who.Data)
    {
        (Owner, Skill) = (who, pskill);
        // HasEnemyTarget stays false, so the skill still counts as unbound. Code that reads
        // EnemyTarget directly, such as OwnerValue, finds the owner there.
        SetEnemyTarget(who);
        SetBattle(b);
        Init(life, pow);
        // A skill with no triggers, or with Always alone, can't be activated; a single other
        // trigger is enough to make it activatable.
        Activatable = pskill.SkillTriggers!.Exists(trigger => trigger.Type != EnemySkillTriggerType.Always);
    }

    public override ISkillDescriptor SkillDesc => Skill;
    public override string SkillId => Skill.EnemySkillId!;
    public override string OwnerDisplay => Owner.IsProxy ? "" : $"{Owner.Enemy.ConfigHero.Display}";
    public override bool IsDetached => !Owner.Skills.Contains(this);
    protected override ISkillTarget OwnerTarget => Owner;
    protected override IExpressionContextProvider OwnerSource => Owner;
    protected override IReadOnlyDictionary<SkillEffectType, SkillEffectImp> GetEffectMap() => EffectMap;

    /// <summary>
    /// The mission proxy has no affinity of its own to offer, so for its skills the bound enemy is
    /// asked, then the bound hero. Clear is left if neither is a real target.
    /// </summary>
    public override AffinityID OwnerAffinity =>
        !Owner.IsProxy ? Owner.Enemy.ConfigHero.AffinityId
        : this is { HasEnemyTarget: true, EnemyTarget: { IsProxy: false } enemy } ? enemy.Enemy.AffinityId
        : this is { HasHeroTarget: true, HeroTarget: { IsProxy: false } hero } ? hero.AffinityId
        : AffinityID.Clear;

    public override Asset? GetIcon() => Skill.GetIconAssetForAffinity((int)Owner.Enemy.ConfigHero.AffinityId);

    /// <summary>
    /// The new skill isn't added to the owner's list, so probing leaves the battle's lists alone.
    /// </summary>
    protected override AbstractSkill CreateProbe(string skillId, double power, int life) =>
        new BattleEnemySkill(Battle, Data.EnemySkills[skillId], Owner, power, life);

    /// <summary>
    /// The static overload counts the reached records only to walk through all of them; the number
    /// is dropped. Skills named by triggers are included.
    /// </summary>
    public override void LoadSkillData() => LoadSkillData(Data, Skill);

    /// <inheritdoc cref="BattleHeroSkill.LoadSkillData(Config.Data, Config.Skill)"/>
    public static void LoadSkillData(Data data, EnemySkill record) => _ = Reach(data, record, includeTriggers: true).Count();

    private protected override IEnumerable<ISkillDescriptor> ReachableSkills(bool includeTriggers) => Reach(Data, Skill, includeTriggers);

    /// <summary>
    /// With includeTriggers, the walk also follows the ForSkill ids of triggers. Otherwise no extra
    /// ids are passed.
    /// </summary>
    private static IEnumerable<EnemySkill> Reach(Data data, EnemySkill record, bool includeTriggers) =>
        SkillRecords.Reach(record, data.EnemySkills,
            includeTriggers ? static skill => skill.SkillTriggers!.Select(trigger => trigger.ForSkill) : null);

    /// <summary>A killed instance or sub-skill moves to the mission proxy, where its children and views can still find it.</summary>
    protected override void Kill()
    {
        Activated = false;
        // Has to happen before Owner changes below, or the skill would be removed from the proxy
        // and stay with the old owner.
        Owner.RemoveSkillInstance(this);
        if ((IsInstance || IsSubSkill) && Battle is not null)
        {
            Owner = Battle.MissionProxyEnemy;
            Owner.AddSkillInstance(this);
        }
        // The loop runs over a copy, so it isn't disturbed if Children changes meanwhile. Each
        // child kills its own children in the same way.
        foreach (var child in Children.ToArray()) ((BattleEnemySkill)child).Kill();
        // From here on TryTrigger and TurnEnd return early.
        NeedsKill = true;
    }

    /// <summary>
    /// Values come from EnemyTarget, not from Owner, so a skill moved to the proxy still calculates
    /// with its enemy. ATK is the enemy's current attack, bATK the one in its record. Null means
    /// that this skill has no value for the key.
    /// </summary>
    protected override double? OwnerValue(ExprOp key) => Battle is null || EnemyTarget is not { } enemy ? null : key switch
    {
        ExprOp.HP => enemy.CurrentHealthPoints,
        ExprOp.ATK => enemy.AttackPoints,
        ExprOp.bHP => enemy.MaxHealthPoints,
        ExprOp.bATK => enemy.Enemy.Attack,
        ExprOp.LVL => enemy.Level,
        ExprOp.DEF => enemy.Defense,
        ExprOp.ORD => enemy.TurnsUntilAttack,
        _ => null,
    };

    // --- Sub-skills

    public override List<AbstractSkill> CreateSubSkills(SkillEffect effect, bool menu)
    {
        // The id is ignored: a hero qualifies by the filters and effects of this skill, whichever
        // skill is being created.
        var subSkills = MakeSubSkills(effect, menu, (_, hero) => CanApplyToFoe(hero));
        var belongsToInstance = BelongsToInstance;
        foreach (var skill in subSkills.Cast<BattleEnemySkill>())
        {
            // Sub-skills become children and go to this skill's owner, or to the mission proxy if
            // this skill belongs to an instance. Skills of other effects get no parent, are marked
            // as instances, and are listed with the proxy. In a menu the owner lists them all, so
            // Battle isn't needed.
            var isSubSkill = effect.Type == SkillEffectType.SubSkill;
            if (isSubSkill)
            {
                skill.Parent = this;
                Children.Add(skill);
            }
            (menu || (isSubSkill && !belongsToInstance) ? Owner : Battle.MissionProxyEnemy).AddSkillInstance(skill);
            skill.IsInstance = !isSubSkill;
        }
        return subSkills;
    }

    private protected override void BindToOwner(AbstractSkill skill)
    {
        // The new skill inherits this one's enemy if there is one. Setting the flag as well makes
        // it bound, so Target and Defends keep to that enemy.
        skill.SetEnemyTarget(EnemyTarget ?? Owner);
        skill.HasEnemyTarget = true;
    }
}
