/*
 * Holds colours at positions and blends linearly between the two neighbours of the requested one.
 * The parsing methods all lead to the span version of TryParse, which builds the keys from text.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Vantorial.Engine;

/// <summary>A colour gradient over the range from 0 to 1. Written as "0 #ffe88a, 0.6 #f0402a, 1 #f0402a00".</summary>
[Owned]
public sealed class ColorRamp : ISpanParsable<ColorRamp>
{
    /// <summary>
    /// At expects ascending positions; neither the constructor nor TryParse sorts them.
    /// </summary>
    [Set] public (float At, Color Color)[] Keys { get; private set; } = [];

    public ColorRamp() { }

    /// <param name="keys">Sorted by position.</param>
    public ColorRamp(params (float At, Color Color)[] keys) => Keys = keys;

    public Color At(float part)
    {
        var keys = Keys;
        if (keys.Length == 0) return Color.White;
        // Finds the first key beyond the position. With keys at 0, 0.6 and 1, a position of 0.8
        // stops at the last one and blends halfway: 0.2 / 0.4.
        var next = 0;
        while (next < keys.Length && keys[next].At <= part) next++;
        // Outside the keys, the nearest end colour holds.
        if (next == 0) return keys[0].Color;
        if (next == keys.Length) return keys[^1].Color;
        var (from, to) = (keys[next - 1], keys[next]);
        // The divisor can't be zero, as from.At is at most part and to.At is greater.
        return Color.Lerp(from.Color, to.Color, (part - from.At) / (to.At - from.At));
    }

    public static bool TryParse(ReadOnlySpan<char> text, IFormatProvider? culture, [MaybeNullWhen(false)] out ColorRamp ramp)
    {
        ramp = null;
        var keys = new List<(float, Color)>();
        foreach (var part in text.ToString().Split(','))
        {
            // Each piece needs exactly a position and a colour, so empty text or a trailing comma
            // fails. Numbers always use the invariant culture, whatever the caller passes.
            if (part.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var at, var name]
                || !float.TryParse(at, CultureInfo.InvariantCulture, out var place) || !Color.TryParse(name, out var color)) return false;
            keys.Add((place, color));
        }
        ramp = new ColorRamp([.. keys]);
        return true;
    }

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? culture, [MaybeNullWhen(false)] out ColorRamp ramp) =>
        TryParse(text.AsSpan(), culture, out ramp);

    public static ColorRamp Parse(ReadOnlySpan<char> text, IFormatProvider? culture) => TryParse(text, culture, out var ramp)
        ? ramp
        : throw new FormatException($"\"{text}\" is not a ramp of colours; write 0 #ffffff, 1 #ffffff00");

    public static ColorRamp Parse(string text, IFormatProvider? culture = null) => Parse(text.AsSpan(), culture);
}
