using System.Globalization;
using System.Text.RegularExpressions;

namespace QV;

/// <summary>
/// Replaces named placeholders in a text: "Lv {level}", or "{level:D3}" with a standard format. Inserted values are
/// not expanded again, so a player named "{level}" keeps that name.
/// </summary>
public static partial class StringInjectExtension
{
    /// <summary>Placeholders without a key in the table are kept. Null values become empty.</summary>
    public static string Inject<T>(this string formatString, IReadOnlyDictionary<string, T> values) =>
        Place().Replace(formatString, place => values.TryGetValue(place.Groups["key"].Value, out var value)
            ? Write(value, place.Groups["format"].Value)
            : place.Value);

    /// <summary>Takes the values from the public properties of an object.</summary>
    public static string Inject(this string formatString, object injectionObject) => formatString.Inject(GetPropertyHash(injectionObject));

    /// <summary>Returns the values of an object's public properties by their names.</summary>
    public static Dictionary<string, object?> GetPropertyHash(object properties) =>
        properties.GetType().GetProperties().Where(static property => property.GetIndexParameters().Length == 0)
            .ToDictionary(static property => property.Name, property => property.GetValue(properties));

    public static string InjectSingleValue(this string formatString, string key, object? replacementValue) =>
        formatString.Inject(new Dictionary<string, object?> { [key] = replacementValue });

    private static string Write(object? value, string format) => value is IFormattable formattable
        ? formattable.ToString(format, CultureInfo.CurrentCulture)
        : value?.ToString() ?? "";

    [GeneratedRegex("{(?<key>[^{}:]+)(:(?<format>[^{}]+))?}")]
    private static partial Regex Place();
}
