using System.Globalization;
using System.Text.RegularExpressions;
using QV.Config;

namespace QV.Content;

/// <summary>Checks the descriptions of skills as players see them, from the first level to the last.</summary>
internal static partial class SkillCheck
{
    private const double Sensible = 1_000_000;

    /// <param name="Place">The owner of the skill, and the level.</param>
    public sealed record Reading(string Place, ISkillDescriptor Skill, string Text);

    /// <summary>Returns all descriptions, for each hero or enemy at each level.</summary>
    public static IEnumerable<Reading> Read(Data data)
    {
        foreach (var (id, hero) in data.Heroes)
        {
            if (hero.HideInUi) continue;
            // Include skills from events, even if the event is not active.
            var events = data.HeroEventSkills.GetValueOrDefault(id, []).SelectMany(entry => entry.Skills);
            var skills = hero.AllSkills.Union(events).SelectMany(skill => skill.Tree)
                .Concat<ISkillDescriptor>(hero.DefenderSkills.SelectMany(skill => skill.Tree)).ToList();
            foreach (var level in (int[])[0, 9, hero.LevelMax])
            {
                var owned = Profile.Hero.TempHero(data, id, 0, level, 0, null);
                foreach (var skill in skills) yield return new($"Heroes[{id}] at level {level + 1}", skill, owned.Describe(skill));
            }
        }
        foreach (var (place, skills) in data.Enemies.Select(static enemy => ($"Enemies[{enemy.Key}]", enemy.Value.SkillIds))
            .Concat(data.RaidBosses.Select(static boss => ($"RaidBosses[{boss.Key}]", boss.Value.SkillIds))))
            foreach (var skill in skills.SelectMany(skill => data.EnemySkills[skill].Tree))
                yield return new(place, skill, skill.GetFormattedDescription(SkillTexts.OwnPower));
    }

    /// <summary>Finds errors in descriptions. An error at the first level is not repeated for the others.</summary>
    public static IEnumerable<string> Check(Data data)
    {
        var reported = new HashSet<ISkillDescriptor>(ReferenceEqualityComparer.Instance);
        foreach (var (place, skill, text) in Read(data))
        {
            if (reported.Contains(skill)) continue;
            foreach (var problem in Problems(skill, text))
            {
                reported.Add(skill);
                yield return $"{place}: {problem}";
            }
        }
    }

    private static IEnumerable<string> Problems(ISkillDescriptor skill, string text)
    {
        if (text.Length == 0) yield return $"{skill.Display} doesn't say what it does";
        if (Unfilled().Match(text) is { Success: true } left)
        {
            yield return $"\"{text}\" names {left}, which {skill.Display} doesn't have; {{1.count}} is the count of its second effect";
            yield break;
        }
        foreach (var number in Number().Matches(text).Select(match => match.Value))
        {
            if (!double.TryParse(number, NumberStyles.Number, CultureInfo.CurrentCulture, out var value) || value is <= 0 or > Sensible)
                yield return $"\"{text}\" can't mean {number}";
            else if (Math.Abs(value * 10 - Math.Round(value * 10)) > 1e-6) yield return $"\"{text}\" is too exact with {number}";
        }
        if (Miscounted().Match(text) is { Success: true } wrong) yield return $"\"{text}\" counts \"{wrong}\"";
    }

    [GeneratedRegex(@"\{[^}]*\}?|\}")]
    private static partial Regex Unfilled();

    [GeneratedRegex(@"-?\d[\d.,]*(?<![.,])|NaN|∞")]
    private static partial Regex Number();

    /// <summary>Matches a number with the wrong plural form, such as "1 turns" and "3 gem".</summary>
    [GeneratedRegex(@"(?<![\d.,])(1 (\w+ )?(turns|gems|enemies|heroes|times)|([2-9]|\d\d+) (\w+ )?(turn|gem|enemy|hero|time))\b")]
    private static partial Regex Miscounted();
}
