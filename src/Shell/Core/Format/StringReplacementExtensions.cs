using System.Text.RegularExpressions;

namespace QV;

public static partial class StringReplacementExtensions
{
    /// <summary>Replaces placeholders such as {name} by their values. Those without a value stay.</summary>
    public static string Replace(this string source, IReadOnlyDictionary<string, string> values) =>
        Place().Replace(source, place => values.GetValueOrDefault(place.Groups["key"].Value, place.Value));

    [GeneratedRegex("{(?<key>[^{}]+)}")]
    private static partial Regex Place();
}
