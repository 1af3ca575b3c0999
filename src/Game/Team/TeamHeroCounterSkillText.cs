using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the names of the heroes who counter an enemy into the text of the label beside it.</summary>
public sealed class TeamHeroCounterSkillText : Component, IStaticLocalizer
{
    /// <summary>The placeholder in the label's text, without its closing brace, since a format can follow.</summary>
    private const string Placeholder = "{enemyskill.counterheroes";

    private static readonly LocalizedString TEAMHERO_COUNTERSKILL_NONE = LocalizedString.Create("TEAMHERO_COUNTERSKILL_NONE", "None");

    private string? _format;

    [Set] public required Label Text { get; init; }

    /// <summary>Returns the heroes with a skill against the first one that the enemy shows.</summary>
    public static List<Profile.Hero> CountersOf(Profile.Hero enemyHero, List<Profile.Relic> enemyRelics, List<Profile.Hero> ourHeroes) =>
        enemyHero.IntelUiSkills(enemyRelics).FirstOrDefault()?.FilterHeroesWithCounters(ourHeroes) ?? [];

    public void Setup(Profile.Hero enemyHero, List<Profile.Relic> enemyRelics, List<Profile.Hero> ourHeroes, Color scrimColor)
    {
        _format ??= Text.Text.Replace(Placeholder, "{0", StringComparison.Ordinal);
        var names = CountersOf(enemyHero, enemyRelics, ourHeroes).Select(static hero => $"{hero.Display}").Distinct().ToList();
        Text.Color = scrimColor;
        try
        {
            Text.Text = Util.Format(_format, names.Count == 0 ? $"{TEAMHERO_COUNTERSKILL_NONE}" : string.Join(" · ", names));
        }
        catch (FormatException error)
        {
            // The format comes from a translated text.
            World.Log.Error($"TeamHeroCounterSkillText error with format '{_format}': {error.Message}");
        }
    }
}
