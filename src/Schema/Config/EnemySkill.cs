namespace QV.Config;

/// <summary>A skill of enemies, and of heroes that defend their owner.</summary>
public partial class EnemySkill : ISkillDescriptor, IConfigSetupKey
{
    private Data _data = null!;
    private HashSet<string>? _typesHash;

    public SkillLinks Links { get; private set; } = null!;
    public bool AffinityIsSet => IsSetAffinity;

    /// <summary>The skill and all skills that it creates in battle.</summary>
    public IEnumerable<EnemySkill> Tree => this.Walk(_data.EnemySkills);

    /// <summary>The types of this skill and of all skills that it creates.</summary>
    public IReadOnlySet<string> TypesHash => _typesHash ??= [.. Tree.SelectMany(skill => skill.Types)];

    public void Setup(Data data, string key)
    {
        _data = data;
        _typesHash = null;
        EnemySkillId = key;
        Links = new(data, this);
        SkillTriggers ??= [];
        foreach (var trigger in SkillTriggers) trigger.Setup(data);
        if (!data.SkillsOnEnemies.Contains(this) && SkillTriggers.Find(trigger => trigger.Type == EnemySkillTriggerType.Mission) is { } everywhere)
            data.Missions[everywhere.Mission!].AddEnemySkill(this);
    }

    /// <summary>Whether the event triggers the skill. The caller must have pushed the skill to the formula context.</summary>
    public bool Evaluate(ITriggeredSkill skill, SkillTriggerContext happening) =>
        TriggerRules.Hold(_data, EnemySkillId!, SkillTriggers!, skill, happening);

    /// <summary>Whether a relic's skill applies to that defender.</summary>
    public bool CanApplyToDefender(Enemy enemy, GearTarget gearTarget) => gearTarget.Admits(enemy.AffinityId, enemy.ConfigHero.HeroTypeIdsSet);

    /// <inheritdoc cref="CanApplyToDefender"/>
    public bool CanApplyToDefenderConfigHero(Hero configHero, GearTarget gearTarget) => gearTarget.Admits(configHero.AffinityId, configHero.HeroTypeIdsSet);

    /// <summary>Returns the heroes that can counter this skill.</summary>
    public List<Profile.Hero> FilterHeroesWithCounters(List<Profile.Hero> heroes) =>
        heroes.FindAll(hero => Hero.KindOf(hero).AllSkills.Any(skill => skill.HasHardCounter(TypesHash)));

    /// <summary>Returns the relics that can counter this skill.</summary>
    public List<Profile.Relic> FilterRelicsWithCounters(List<Profile.Relic> relics) =>
        relics.FindAll(relic => Array.Exists((relic.ConfigRelic ?? Relic.NullRelic).Skills, skill => skill.HasHardCounter(TypesHash)));

    public void AddTerms(ISet<string> matchingTerms) => this.AddSkillTerms(matchingTerms);
}
