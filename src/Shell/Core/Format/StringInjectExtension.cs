using System.Globalization;
using System.Text.RegularExpressions;

namespace QV;

/// <summary>
/// Fills places that a text names: "Lv {level}", or "{level:D3}" with a format of the platform. What is filled in is
/// taken as it is: a player who calls herself "{level}" stays that.
/// </summary>
public static partial class StringInjectExtension
{
    /// <summary>Places that nobody has a value for stay. A missing value is empty.</summary>
    public static string Inject<T>(this string formatString, IReadOnlyDictionary<string, T> values) =>
        Place().Replace(formatString, place => values.TryGetValue(place.Groups["key"].Value, out var value)
            ? Write(value, place.Groups["format"].Value)
            : place.Value);

    public static string InjectSingleValue(this string formatString, string key, object? replacementValue) =>
        formatString.Inject(new Dictionary<string, object?> { [key] = replacementValue });

    private static string Write(object? value, string format) => value is IFormattable formattable
        ? formattable.ToString(format, CultureInfo.CurrentCulture)
        : value?.ToString() ?? "";

    [GeneratedRegex("{(?<key>[^{}:]+)(:(?<format>[^{}]+))?}")]
    private static partial Regex Place();
}
