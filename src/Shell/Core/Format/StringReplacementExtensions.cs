using System.Text.RegularExpressions;

namespace QV;

public static partial class StringReplacementExtensions
{
    /// <summary>Replaces placeholders such as {name} by their values. Those without a value stay.</summary>
    public static string Replace(this string source, IReadOnlyDictionary<string, string> values) =>
        Place().Replace(source, place => values.GetValueOrDefault(place.Groups["key"].Value, place.Value));

    /// <summary>Takes the values from the public properties of an object.</summary>
    public static string Replace(this string source, object values) =>
        source.Replace(StringInjectExtension.GetPropertyHash(values).ToDictionary(static entry => entry.Key, static entry => $"{entry.Value}"));

    [GeneratedRegex("{(?<key>[^{}]+)}")]
    private static partial Regex Place();
}
