using System.Globalization;
using System.Text.RegularExpressions;
using QV.Config;

namespace QV.Content;

/// <summary>Reads what skills say about themselves as players would, from the first level to the last.</summary>
internal static partial class SkillCheck
{
    private const double Sensible = 1_000_000;

    public static IEnumerable<string> Check(Data data)
    {
        foreach (var (id, hero) in data.Heroes)
        {
            if (hero.HideInUi) continue;
            foreach (var level in (int[])[0, 9, hero.LevelMax])
            {
                var owned = Profile.Hero.TempHero(data, id, 0, level, 0, null);
                // Those that an event brings too, also when it is not on.
                var events = data.HeroEventSkills.GetValueOrDefault(id, []).SelectMany(entry => entry.Skills);
                var skills = hero.AllSkills.Union(events).SelectMany(skill => skill.Tree).Concat<ISkillDescriptor>(hero.DefenderSkills.SelectMany(skill => skill.Tree));
                var problems = skills.SelectMany(skill => Problems(skill, owned.Describe(skill))).ToList();
                foreach (var problem in problems) yield return $"Heroes[{id}] at level {level + 1}: {problem}";
                if (problems.Count > 0) break;
            }
        }
        foreach (var (id, enemy) in data.Enemies)
            foreach (var skill in enemy.SkillIds.SelectMany(skill => data.EnemySkills[skill].Tree))
                foreach (var problem in Problems(skill, skill.GetFormattedDescription(SkillTexts.OwnPower))) yield return $"Enemies[{id}]: {problem}";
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
            if (!double.TryParse(number, NumberStyles.Number, CultureInfo.CurrentCulture, out var value) || value is <= 0 or > Sensible)
                yield return $"\"{text}\" can't mean {number}";
    }

    [GeneratedRegex(@"\{[^}]*\}?|\}")]
    private static partial Regex Unfilled();

    [GeneratedRegex(@"-?\d[\d.,]*(?<![.,])|NaN|∞")]
    private static partial Regex Number();
}
