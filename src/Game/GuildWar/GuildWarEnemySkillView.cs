using Vantorial.Engine;

namespace QV;

/// <summary>What a defender can do, and who of the attacking team counters it.</summary>
public sealed class GuildWarEnemySkillView : Component
{
    private const float KilledOpacity = 0.45f;

    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Group Look { get; init; }
    [Set] public required Label HeroName { get; init; }
    [Set] public required Label SkillDescription { get; init; }

    /// <summary>Who counters the skill. Hidden where the player can't attack.</summary>
    [Set] public required SceneObject Counters { get; init; }
    [Set] public required SceneObject CounterTitle { get; init; }
    [Set] public required Label CounterText { get; init; }
    [Set] public required SceneObject EmptyCounterText { get; init; }
    [Set] public required SceneObject Checkmark { get; init; }
    [Set] public required SceneObject ErrorX { get; init; }

    /// <param name="team">Null where the player can't attack.</param>
    public void Setup(Profile.Hero hero, List<Profile.Relic> relics, List<Profile.Hero>? team, bool isKilled)
    {
        var enemy = new BattleEnemy(ConfigManager.Data, hero, relics);
        var skills = enemy.IntelUiSkills;
        Portrait.Show(hero.HeroAsset);
        Look.Opacity = isKilled ? KilledOpacity : 1;
        HeroName.Text = $"{hero.Display}";
        SkillDescription.Text = string.Join(" ", enemy.Skills.Where(static skill => !skill.SkillDesc.HideInUi).Select(static skill => skill.Description));
        Counters.Active = team is not null && skills.Count > 0;
        var names = skills.Count == 0 || team is null
            ? []
            : skills[0].FilterHeroesWithCounters(team).Select(static hero => $"{hero.Display}").Distinct().ToList();
        CounterText.Text = string.Join(" · ", names);
        CounterTitle.Active = CounterText.Object.Active = Checkmark.Active = names.Count > 0;
        EmptyCounterText.Active = ErrorX.Active = names.Count == 0;
    }
}
