using System.Text.RegularExpressions;

namespace QV.Content;

/// <summary>Finds texts with invalid placeholders or characters, and translations whose placeholders differ from the English text.</summary>
public static partial class TextCheck
{
    private const int Sample = 3;

    /// <summary>The format for Roman numerals. Only descriptions of skills support it.</summary>
    private const string Roman = ":roman";

    /// <returns>The problem of a text; null if it is valid.</returns>
    public static string? Check(string text)
    {
        if (Replaced().Match(text) is { Success: true } sign) return $"has \"{sign}\", which labels replace";
        if (HasLooseBrace(text)) return "has a brace that belongs to nothing";
        foreach (Match item in Item().Matches(text))
        {
            var format = item.Groups["format"].Value;
            if (format == Roman) continue;
            try { Util.Format($"{{0{format}}}", Sample); }
            catch (FormatException error) { return $"{item} can't be written: {error.Message}"; }
        }
        return null;
    }

    /// <returns>The problem of a translation; null if it matches the English text.</returns>
    public static string? Compare(string english, string translation)
    {
        var (needed, given) = (Names(english), Names(translation));
        if (!needed.SetEquals(given)) return $"has {List(given)}, but the English text {List(needed)}";
        return Check(translation);
    }

    /// <summary>Whether a line of French could begin with a punctuation mark, or end with an opening quotation mark.</summary>
    public static bool BreaksFrenchPunctuation(string text) => LooseMark().IsMatch(text);

    /// <summary>Returns the names of the placeholders.</summary>
    public static HashSet<string> Names(string text) => [.. Item().Matches(text).Select(item => item.Groups["name"].Value)];

    private static string List(HashSet<string> names) =>
        names.Count == 0 ? "no values" : string.Join(", ", names.Order(StringComparer.Ordinal).Select(name => $"{{{name}}}"));

    /// <summary>Doubled braces stand for single ones.</summary>
    private static bool HasLooseBrace(string text) =>
        Item().Replace(text.Replace("{{", "").Replace("}}", ""), "").AsSpan().IndexOfAny('{', '}') >= 0;

    /// <summary>Matches placeholders such as "{0}", "{1,-3:N0}" or "{level:D3}".</summary>
    [GeneratedRegex(@"\{(?<name>[^{}:,]+)(?<format>[^{}]*)\}")]
    private static partial Regex Item();

    /// <summary>
    /// Matches what <see cref="TextUtil.SeqReplace"/> turns into other characters: bars, and degree signs. After an emoji,
    /// a degree sign stands for a joiner or a skin tone.
    /// </summary>
    [GeneratedRegex(@"\||(?<![\u2300-\u27bf\ufe0f\p{Cs}]|°[b-f])°")]
    private static partial Regex Replaced();

    [GeneratedRegex(" (?=[:!?;»])|(?<=«) ")]
    private static partial Regex LooseMark();
}
