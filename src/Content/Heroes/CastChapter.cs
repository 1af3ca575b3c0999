using QV.Config;

namespace QV.Content;

/// <summary>The base class of chapters with characters and skills.</summary>
public abstract class CastChapter : Chapter
{
    /// <summary>The skill of characters without skills. It has no effect and is not shown.</summary>
    private const string NoSkill = "none";

    /// <summary>The mask for burning cards when characters appear. Darker areas burn first.</summary>
    private const string Burn = "pictures/burn";

    /// <summary>A skill that heals its enemy by the skill's power.</summary>
    protected const string Refreshed = "refreshed";

    /// <summary>Adds the name and art of a character. Enemies need such a hero record too.</summary>
    protected Hero Character(string id, string name, string description, AffinityID affinity, string folder)
    {
        var portrait = $"figures/{folder}/{id}/portrait";
        Data.Assets[id] = Members.Complete(new Asset { AssetId = id, AssetPath = portrait });
        Data.HeroAssets[id] = Members.Complete(new HeroAsset
        {
            HeroId = id, AffinityId = affinity, AnimAssetPath = $"figures/{folder}/{id}", PortraitAssetPath = portrait, CardAssetPath = portrait, BurnAssetPath = Burn,
        });
        if (!Data.Skills.ContainsKey(NoSkill)) Skill(NoSkill, "", "", "feather", "").HideInUi = true;
        return Data.Heroes[id] = Members.Complete(new Hero
        {
            HeroId = id, Display = Text(name), Description = Text(description), AffinityId = affinity, SequenceId = Data.Heroes.Count,
            HeroLevelCurveId = Growth.Short, AwakeningCurveId = Growth.Awakening, HeroPvpTypeId = Growth.Fighter,
            LeaderSkillId = NoSkill, ActiveSkillId = NoSkill, SellCurrencyId = Currencies.Gold, HideInUi = true,
        });
    }

    /// <param name="icon">The name of a picture in pictures/icons/skills.</param>
    /// <param name="triggers">All conditions, in the format of <see cref="Shorthand"/>.</param>
    protected Skill Skill(string id, string name, string description, string icon, string triggers, params SkillEffect[] effects) => Data.Skills[id] = Members.Complete(new Skill
    {
        Display = Text(name), Description = Text(description), IconAssetId = AssetOf($"pictures/icons/skills/{icon}"),
        Types = TypesOf(effects), SkillTriggers = Shorthand.Triggers(triggers), SkillEffects = Prepare(effects), AssetIds = ShowsOf(effects),
    });

    /// <inheritdoc cref="Skill"/>
    protected string EnemySkill(string id, string name, string description, string icon, string triggers, params SkillEffect[] effects)
    {
        // Its enemy attacks, unless it is just being hit itself. Otherwise only the team's health would change.
        foreach (var effect in effects)
            if (effect.Type is SkillEffectType.Damage && triggers != "SelfDamaged") effect.Event = ConfigConstants.EnemyAttack;
        Data.EnemySkills[id] = Members.Complete(new EnemySkill
        {
            Display = Text(name), Description = Text(description), IconAssetId = AssetOf($"pictures/icons/skills/{icon}"),
            Types = TypesOf(effects), SkillTriggers = Shorthand.EnemyTriggers(triggers), SkillEffects = Prepare(effects), AssetIds = ShowsOf(effects),
        });
        return id;
    }

    /// <summary>Adds a skill that only other skills create. Players see it as a status, if at all.</summary>
    protected void CreatedSkill(string id, string name, string description, string icon, params SkillEffect[] effects) =>
        Skill(id, name, description, icon, "OnInstance", effects).HideInUi = true;

    private static List<string> TypesOf(SkillEffect[] effects) => [.. effects.Select(SkillTypes.Of).OfType<string>().Distinct()];

    /// <summary>Returns the visual effects of a skill, such as those for its attacks, its icon, and statuses of gems and tiles.</summary>
    private List<string> ShowsOf(SkillEffect[] effects) => [.. effects.Select(effect => effect.Type switch
    {
        // Permanent protection, such as that of relics, is not shown.
        SkillEffectType.DefensePercent when !Array.Exists(effects, static other => other.Type == SkillEffectType.BattleIcon) => null,
        SkillEffectType.ModifyEnemyStat when SkillTypes.Of(effect) != SkillTypeIds.Boost => null,
        var type => SkillEffectTable.Find(type)?.Look,
    }).OfType<string>().Distinct().Select(look => AssetOf($"templates/battle/{look}"))];

    /// <summary>Registers the pictures that effects name by path.</summary>
    private List<SkillEffect> Prepare(SkillEffect[] effects)
    {
        foreach (var effect in effects)
            if (effect.Sprite is { } path) AssetOf(path);
        return [.. effects];
    }
}
