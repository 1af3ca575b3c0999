using QV.Config;

namespace QV;

/// <summary>Describes skills with their current values and those after a power-up.</summary>
public static class SkillGrowth
{
    private const string Punctuation = ",.;:";

    /// <summary>Describes a skill with its current values and those of the hero's next level.</summary>
    public static string Describe(Profile.Hero hero, Skill skill)
    {
        var now = hero.Describe(skill);
        if (hero.Level >= hero.ConfigHero.LevelMax) return now;
        var grown = hero.Clone();
        grown.Level++;
        return Compare(now, grown.Describe(skill));
    }

    /// <summary>Describes all effects of a relic with their values before and after a power-up.</summary>
    public static string Describe(Profile.Relic relic, Profile.Relic grown) =>
        string.Join("<br>", relic.ConfigRelic.SkillsUi.Cast<ISkillDescriptor>().Concat(relic.ConfigRelic.DefenderSkillsUi)
            .Select(skill => Compare(skill.GetFormattedDescription(relic.SkillPower), skill.GetFormattedDescription(grown.SkillPower))));

    /// <summary>Adds the new value after each word that changes. Texts with different word counts are returned unchanged.</summary>
    public static string Compare(string now, string next)
    {
        var (words, later) = (now.Split(' '), next.Split(' '));
        if (words.Length != later.Length) return now;
        for (var i = 0; i < words.Length; i++)
        {
            if (words[i] == later[i]) continue;
            var word = words[i].TrimEnd([.. Punctuation]);
            words[i] = $"{word} <color=#8af0a0>({later[i].TrimEnd([.. Punctuation])})</color>{words[i][word.Length..]}";
        }
        return string.Join(' ', words);
    }
}
