using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A skill of a raid boss, and who in the team counters it.</summary>
public sealed class RaidBossIntelSkillView : Component
{
    [Set] public required AsyncImage SkillImage { get; init; }
    [Set] public required Label SkillName { get; init; }
    [Set] public required Label SkillDescription { get; init; }

    /// <summary>The names of those who counter the skill.</summary>
    [Set] public required Label CounterText { get; init; }
    [Set] public required SceneObject EmptyCounterText { get; init; }
    [Set] public required SceneObject Checkmark { get; init; }
    [Set] public required SceneObject ErrorX { get; init; }

    public void Setup(EnemySkill skill, List<Profile.Hero> heroes, List<Profile.Relic> relics)
    {
        SkillImage.Setup(ConfigManager.Data.Assets.GetValueOrDefault(skill.IconAssetId));
        (SkillName.Text, SkillDescription.Text) = (skill.GetFormattedDisplay(-1), skill.GetFormattedDescription(1));
        var counters = skill.FilterHeroesWithCounters(heroes).Select(static hero => $"{hero.Display}")
            .Concat(skill.FilterRelicsWithCounters(relics).Select(static relic => $"{relic.ConfigRelic.Display}")).Distinct().ToList();
        CounterText.Text = string.Join(" · ", counters);
        Checkmark.Active = CounterText.Object.Active = counters.Count > 0;
        ErrorX.Active = EmptyCounterText.Active = counters.Count == 0;
    }
}
