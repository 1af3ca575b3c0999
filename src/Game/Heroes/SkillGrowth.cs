using QV.Config;

namespace QV;

/// <summary>Describes a skill with its current values and those of the hero's next level.</summary>
public static class SkillGrowth
{
    private const string Punctuation = ",.;:";

    public static string Describe(Profile.Hero hero, Skill skill)
    {
        var now = hero.Describe(skill);
        if (hero.Level >= hero.ConfigHero.LevelMax) return now;
        var grown = hero.Clone();
        grown.Level++;
        return Compare(now, grown.Describe(skill));
    }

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
