using System.Globalization;

namespace QV.Config;

/// <summary>
/// Chooses the form of a word that goes with a number. Texts contain both forms: "{0:N0} {0:plural(gem/gems)}".
/// </summary>
/// <param name="culture">Formats everything else. Its language has the rule.</param>
public sealed class PluralForms(CultureInfo culture) : IFormatProvider, ICustomFormatter
{
    private const string Start = "plural(";

    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : culture.GetFormat(formatType);

    string ICustomFormatter.Format(string? format, object? arg, IFormatProvider? formatProvider) =>
        arg is not IFormattable value ? $"{arg}"
        : IsPlural(format) ? Choose(format, Convert.ToDouble(arg, culture), culture).ToString()
        : value.ToString(format, culture);

    /// <summary>Whether the format of an item, the part after the colon, is a choice of forms.</summary>
    public static bool IsPlural(ReadOnlySpan<char> format) => format.StartsWith(Start, StringComparison.Ordinal);

    /// <exception cref="FormatException">The format doesn't have two forms.</exception>
    public static ReadOnlySpan<char> Choose(ReadOnlySpan<char> format, double count, CultureInfo culture)
    {
        var forms = format[Start.Length..];
        var slash = forms.IndexOf('/');
        if (slash < 0 || forms[^1] != ')' || forms[(slash + 1)..].Contains('/')) throw new FormatException($"'{format}' isn't of the form 'plural(one/many)'.");
        return IsSingular(count, culture) ? forms[..slash] : forms[(slash + 1)..^1];
    }

    /// <summary>Whether the language uses the singular for this number.</summary>
    public static bool IsSingular(double count, CultureInfo culture) => culture.TwoLetterISOLanguageName switch
    {
        // "0 gemme", "1,5 gemme"
        "fr" => Math.Abs(count) < 2,
        _ => Math.Abs(count) == 1,
    };
}
