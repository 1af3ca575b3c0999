using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds unknown values in the formats of numbers in battle, and skills whose numbers have a style without a format.</summary>
internal static class FlyoffCheck
{
    private static readonly string[] Values = ["damage", "heroaffinity", "skill"];

    public static IEnumerable<string> Check(Data data)
    {
        foreach (var (id, format) in data.FlyoffFormats)
            foreach (var name in TextCheck.Names(format.FormatString.Value ?? "").Except(Values))
                yield return $"FlyoffFormats[{id}]: there is no {{{name}}}{Guess.For(name, Values)}";

        var styles = data.FlyoffFormats.Values.Select(static format => format.FlyoffStyleId).Append(GamerAttackData.OldFlyoff).ToHashSet();
        foreach (var (place, record) in Members.Walk(data))
            if (record is SkillEffect { FlyoffId: { Length: > 0 } style } && !styles.Contains(style))
                yield return $"{place}.FlyoffId: no format has the style \"{style}\"{Guess.For(style, styles)}";
    }
}
