namespace QV.Config;

/// <summary>A skill of heroes, relics or scrolls.</summary>
public partial class Skill : ISkillDescriptor, IConfigSetupKey
{
    private Data _data = null!;

    public SkillLinks Links { get; private set; } = null!;
    public bool AffinityIsSet => IsSetAffinity;

    /// <summary>The skill and all skills that it creates in battle.</summary>
    public IEnumerable<Skill> Tree => this.Walk(_data.Skills);

    /// <summary>Hero skills are shown on cards, so they need an icon.</summary>
    public void Setup(Data data, string key)
    {
        _data = data;
        SkillId = key;
        _ = data.Assets[IconAssetId];
        Links = new(data, this);
        SkillTriggers ??= [];
        foreach (var trigger in SkillTriggers) trigger.Setup(data);
        if (!data.SkillsOnHeroes.Contains(this) && SkillTriggers.Find(trigger => trigger.Type == SkillTriggerType.Mission) is { } everywhere)
            data.Missions[everywhere.Mission!].AddSkill(this);
    }

    /// <summary>Whether the event triggers the skill. The caller must have pushed the skill to the formula context.</summary>
    public bool Evaluate(ITriggeredSkill skill, SkillTriggerContext happening) =>
        skill.ReachesAnybody() && TriggerRules.Hold(_data, SkillId!, SkillTriggers!, skill, happening);

    /// <summary>Whether the skill affects that hero.</summary>
    /// <param name="targetSelf">Whether the hero is the owner of the skill.</param>
    /// <param name="gearTarget">The target of the relic or scroll to which the skill belongs.</param>
    public bool CanApplyToHero(Hero? hero, bool targetSelf, GearTarget? gearTarget) =>
        hero is not null
        && (gearTarget is not null && InheritApplyHero ? gearTarget.Admits(hero.AffinityId, hero.HeroTypeIdsSet) : Admits(hero))
        && SkillEffects!.Exists(effect => ValidateHeroEffect(effect, targetSelf));

    private bool Admits(Hero hero) =>
        (this.ApplyHeroAffinitySet.Count == 0 || this.ApplyHeroAffinitySet.Contains(hero.AffinityId))
        && (this.ApplyHeroTypeSet.Count == 0 || this.ApplyHeroTypeSet.Overlaps(hero.HeroTypeIdsSet));

    private bool ValidateHeroEffect(SkillEffect effect, bool targetSelf) => targetSelf || effect.Type switch
    {
        SkillEffectType.BaseSelfFlat or SkillEffectType.BaseSelfPercent or SkillEffectType.CriticalSelfFlat or SkillEffectType.CriticalSelfPercent
            or SkillEffectType.TeamUpSelfFlat or SkillEffectType.TeamUpSelfPercent or SkillEffectType.AllSelfFlat or SkillEffectType.AllSelfPercent => false,
        // These effects change the health of the whole team, so they only count for a hero if they are restricted to
        // some heroes.
        SkillEffectType.ModifyHealthTotalPercent or SkillEffectType.ModifyHeroesHealth => ApplyHeroType.Count > 0 || ApplyHeroAffinity.Count > 0,
        _ => true,
    };

    /// <summary>Returns the skill types that this skill dispels, including those of the skills that it creates.</summary>
    public HashSet<string> GetDispelTypes() => [.. Tree.SelectMany(skill => skill.Dispelled)];

    public bool HasDispelType(IReadOnlySet<string> skillTypes) => Tree.SelectMany(skill => skill.Dispelled).Any(skillTypes.Contains);

    /// <summary>Whether the skill reacts to enemy skills of one of these types and dispels them.</summary>
    public bool HasHardCounter(IReadOnlySet<string> enemySkillTypes) => Tree.Any(skill => skill.Counters(enemySkillTypes));

    private IEnumerable<string> Dispelled =>
        from effect in SkillEffects!
        where effect.Type is SkillEffectType.DispelEnemySkills or SkillEffectType.DispelTarget && effect.Skill is not null
        select effect.Skill;

    private bool Counters(IReadOnlySet<string> types)
    {
        var answers = SkillTriggers!.Where(trigger =>
            trigger.Type is SkillTriggerType.EnemySkill or SkillTriggerType.EnemySkillActivated or SkillTriggerType.IfEnemySkill).ToList();
        return answers.Count > 0
            && (Dispelled.Any(types.Contains) || (answers.Exists(trigger => trigger.Skill is { } type && types.Contains(type)) && HasDispelType(types)));
    }

    /// <summary>Returns the currency whose balance triggers the skill, or an empty string.</summary>
    public string GetTriggerCurrencyId() =>
        SkillTriggers!.Find(trigger => trigger is { Type: SkillTriggerType.CurrenciesBalance, Currencies.Count: > 0 })?.Currencies![0] ?? "";

    public void AddTerms(ISet<string> matchingTerms) => this.AddSkillTerms(matchingTerms);
}
