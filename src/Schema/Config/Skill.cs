namespace QV.Config;

/// <summary>What heroes, relics and scrolls can do in battle.</summary>
public partial class Skill : ISkillDescriptor, IConfigSetupKey
{
    private Data _data = null!;

    public SkillLinks Links { get; private set; } = null!;
    public bool AffinityIsSet => IsSetAffinity;

    /// <summary>The skill and all that it makes in battle.</summary>
    public IEnumerable<Skill> Tree => this.Walk(_data.Skills);

    /// <summary>Icons are not optional: every skill of heroes shows on a card.</summary>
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

    /// <summary>Whether what happens sets it off. The caller has put the skill among those who answer formulas.</summary>
    public bool Evaluate(ITriggeredSkill skill, SkillTriggerContext happening) =>
        skill.ReachesAnybody() && TriggerRules.Hold(_data, SkillId!, SkillTriggers!, skill, happening);

    /// <summary>Whether it has something to do to that hero.</summary>
    /// <param name="targetSelf">Whether the hero is the one who has the skill.</param>
    /// <param name="gearTarget">Of the relic or scroll that the skill belongs to.</param>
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
        // The health of the whole team is nothing that one of them gains.
        SkillEffectType.ModifyHealthTotalPercent or SkillEffectType.ModifyHeroesHealth => ApplyHeroType.Count > 0 || ApplyHeroAffinity.Count > 0,
        _ => true,
    };

    /// <summary>The types of skills that it ends, also through the skills that it makes.</summary>
    public HashSet<string> GetDispelTypes() => [.. Tree.SelectMany(skill => skill.Dispelled)];

    public bool HasDispelType(IReadOnlySet<string> skillTypes) => Tree.SelectMany(skill => skill.Dispelled).Any(skillTypes.Contains);

    /// <summary>Whether it answers enemy skills by ending one of those types.</summary>
    public bool HasHardCounter(IReadOnlySet<string> enemySkillTypes) => Tree.Any(skill => skill.Counters(enemySkillTypes));

    private IEnumerable<string> Dispelled =>
        from effect in SkillEffects!
        where effect.Type is SkillEffectType.DispelEnemySkills or SkillEffectType.DispelTarget && effect.Skill is not null
        select effect.Skill;

    private bool Counters(IReadOnlySet<string> types)
    {
        var answers = SkillTriggers!.Where(trigger => trigger.Type is SkillTriggerType.EnemySkill or SkillTriggerType.EnemySkillActivated or SkillTriggerType.IfEnemySkill).ToList();
        return answers.Count > 0 && (Dispelled.Any(types.Contains) || (answers.Exists(trigger => trigger.Skill is { } type && types.Contains(type)) && HasDispelType(types)));
    }

    /// <summary>The currency whose balance sets it off; empty for none.</summary>
    public string GetTriggerCurrencyId() =>
        SkillTriggers!.Find(trigger => trigger is { Type: SkillTriggerType.CurrenciesBalance, Currencies.Count: > 0 })?.Currencies![0] ?? "";

    public void AddTerms(ISet<string> matchingTerms) => this.AddSkillTerms(matchingTerms);
}
