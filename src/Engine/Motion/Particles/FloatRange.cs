/*
 * Holds two limits and picks a value between them, with text parsing that ends in the span version
 * of TryParse. A single number becomes a range with equal limits, so Pick returns just that
 * number.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Vantorial.Engine;

/// <summary>A range from which a random number is picked. Written as "3" or "2..5".</summary>
public readonly record struct FloatRange(float Min, float Max) : ISpanParsable<FloatRange>
{
    public static implicit operator FloatRange(float only) => new(only, only);

    /// <summary>
    /// NextSingle stays below 1, so Min can come up, while Max is in principle the open end.
    /// </summary>
    public float Pick(Random random) => Min + (Max - Min) * random.NextSingle();

    public static bool TryParse(ReadOnlySpan<char> text, IFormatProvider? culture, out FloatRange range)
    {
        range = default;
        // "2..5" splits into "2" and "5". Without dots, both ends read the whole text, so "3"
        // gives 3 and 3.
        var dots = text.IndexOf("..");
        var first = dots < 0 ? text : text[..dots];
        var last = dots < 0 ? text : text[(dots + 2)..];
        // Both sides must be numbers: "2.." fails because its second half is empty.
        if (!float.TryParse(first, CultureInfo.InvariantCulture, out var min) || !float.TryParse(last, CultureInfo.InvariantCulture, out var max)) return false;
        range = new(min, max);
        return true;
    }

    /// <summary>
    /// A null string becomes an empty span, which fails to parse instead of throwing.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? culture, out FloatRange range) =>
        TryParse(text.AsSpan(), culture, out range);

    public static FloatRange Parse(ReadOnlySpan<char> text, IFormatProvider? culture) =>
        TryParse(text, culture, out var range) ? range : throw new FormatException($"\"{text}\" is not a range; write 3 or 2..5");

    public static FloatRange Parse(string text, IFormatProvider? culture = null) => Parse(text.AsSpan(), culture);
}
