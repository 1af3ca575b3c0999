using QV.Config;

namespace QV.Content;

/// <summary>The filters for lists of cards.</summary>
public sealed class CardFilters : Chapter
{
    public override void Write()
    {
        Filter("affinity", FilterType.Affinity, "Affinity", "Select Affinity");
        Filter("hero_type", FilterType.HeroType, "Hero Type", "Select Hero Type");
        Filter("skills", FilterType.SkillGroup, "Skills", "Select Skill", SkillTypeIds.Attacks, SkillTypeIds.Help, SkillTypeIds.Hindrance, SkillTypeIds.Board);
        Filter("counters", FilterType.CounterSkill, "Strong Against", "Select Enemy Skill");
        Filter("effect", FilterType.GearEffects, "Effect", "Select Effect");
        Filter("situation", FilterType.GearSituation, "Situation", "Select Situation");
        Filter("target", FilterType.GearTarget, "Target", "Select Target");

        Spec("Hero", "affinity", "hero_type", "skills", "counters");
        Spec("Relic", "effect", "situation", "target");
        Spec("Scroll", "effect", "situation", "target");
    }

    /// <param name="superTypes">The groups of skill types that can be selected.</param>
    private void Filter(string id, FilterType type, string name, string prompt, params string[] superTypes) =>
        Data.CardFilters[id] = new(id, type, [.. superTypes], Text(name), Text(prompt));

    private void Spec(string id, params string[] filters) => Data.FilterSpecs[id] = new(id, [.. filters]);
}
