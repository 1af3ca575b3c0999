/*
 * Evaluates a piecewise cubic curve and reads it from text. A key has a value and two slopes:
 * Arrives for the stretch before it, Leaves for the one after it. At finds the two keys around a
 * time and interpolates with the slopes that face each other. Parse creates the keys first and
 * then has Connect set the slopes for named interpolations, since each name affects two keys. At
 * depends on keys sorted by time; Parse checks the order, while the constructor leaves it to the
 * caller.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Vantorial.Engine;

/// <summary>
/// A value over time, constant before the first key and after the last. Written as "0 0, 0.5 1 out, 2 0": time and
/// value of each key, then either the interpolation to the next key (linear, in, out, inOut, backIn, backOut, step;
/// inOut by default) or the two slopes as numbers.
/// </summary>
[Owned]
public sealed class Curve : ISpanParsable<Curve>
{
    [Set] public CurveKey[] Keys { get; private set; } = [];

    /// <summary>
    /// This is the time of the last key, not the distance from the first: keys at 1 and 3 give 3.
    /// </summary>
    public float Length => Keys is [.., var last] ? last.Time : 0;

    public Curve() { }

    /// <param name="keys">Sorted by time.</param>
    public Curve(params CurveKey[] keys) => Keys = keys;

    /// <summary>Creates a curve between two values that starts and ends smoothly.</summary>
    public static Curve Between(float fromTime, float from, float toTime, float to) => new(new(fromTime, from), new(toTime, to));

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public float At(float time)
    {
        var keys = Keys;
        if (keys.Length == 0) return 0;
        // These two checks also settle curves with a single key. After them, the time lies
        // strictly between the first and the last key.
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;

        // Binary search that keeps keys[before].Time <= time < keys[after].Time. The span below is
        // therefore above 0, even if some keys share a time; of those, the last one becomes the
        // start, which allows jumps.
        int before = 0, after = keys.Length - 1;
        while (after - before > 1)
        {
            var middle = (before + after) / 2;
            if (keys[middle].Time <= time) before = middle;
            else after = middle;
        }
        ref readonly var a = ref keys[before];
        ref readonly var b = ref keys[after];
        // An infinite slope marks a step: the value is held until the time of the next key.
        if (float.IsInfinity(a.Leaves) || float.IsInfinity(b.Arrives)) return a.Value;

        var span = b.Time - a.Time;
        // Cubic Hermite interpolation, with p going from 0 to 1. The slopes are per second, so
        // they are multiplied by the span. From 0 at 0 s to 4 at 2 s with both slopes 0, a time of
        // 0.5 gives p = 0.25 and the value 0.625.
        float p = (time - a.Time) / span, q = 1 - p;
        return q * q * ((1 + 2 * p) * a.Value + p * span * a.Leaves) + p * p * ((1 + 2 * q) * b.Value - q * span * b.Arrives);
    }

    /// <summary>Sets the slopes of two keys for the named interpolation.</summary>
    /// <returns>Whether there is an interpolation of that name.</returns>
    internal static bool Connect(ref CurveKey start, ref CurveKey end, ReadOnlySpan<char> easing)
    {
        // The average slope, or 0 where keys share a time, to avoid dividing by zero. A rise of 2
        // within 0.5 s gives 4; "in" then leaves with 0 and arrives with 12, which makes the value
        // follow the cube of the progress.
        var straight = end.Time > start.Time ? (end.Value - start.Value) / (end.Time - start.Time) : 0;
        // All of these are cubic, so the two slopes define them completely.
        (float leaves, float arrives)? slopes = easing switch
        {
            "linear" => (straight, straight),
            "in" => (0, 3 * straight),
            "out" => (3 * straight, 0),
            "inout" or "inOut" => (0, 0),
            "backIn" => (0, (3 + Ease.Overshoot) * straight),
            "back" or "backOut" => ((3 + Ease.Overshoot) * straight, 0),
            "step" => (float.PositiveInfinity, 0),
            _ => null,
        };
        // An unknown name leaves both keys unchanged.
        if (slopes is not var (leaves, arrives)) return false;
        start = start with { Leaves = leaves };
        end = end with { Arrives = arrives };
        return true;
    }

    public static Curve Parse(ReadOnlySpan<char> text, IFormatProvider? culture)
    {
        var keys = new List<CurveKey>();
        var easings = new List<string?>();
        foreach (var part in text.ToString().Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            var words = part.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            // The leading words that are numbers form the key, and the rest is the interpolation.
            // The invariant culture keeps the decimal point the same everywhere.
            var numbers = words.TakeWhile(word => float.TryParse(word, CultureInfo.InvariantCulture, out _))
                .Select(word => float.Parse(word, CultureInfo.InvariantCulture)).ToArray();
            // Two numbers alone mean inOut. Four are time, value, arriving slope and leaving
            // slope, and the null easing marks these slopes as fixed. Three numbers are rejected.
            var (key, easing) = (numbers, words[numbers.Length..]) switch
            {
                ([var time, var value], []) => (new CurveKey(time, value), "inOut"),
                ([var time, var value], [var word]) => (new CurveKey(time, value), word),
                ([var time, var value, var arrives, var leaves], []) => (new CurveKey(time, value, arrives, leaves), (string?)null),
                _ => throw new FormatException($"\"{part.Trim()}\" is not a key of a curve; write time, value and the way to the next key"),
            };
            // Equal times are allowed and produce a jump.
            if (keys is [.., var last] && last.Time > key.Time) throw new FormatException($"the key \"{part.Trim()}\" comes before the one in front of it");
            keys.Add(key);
            easings.Add(easing);
        }
        if (keys.Count == 0) throw new FormatException("a curve needs a key");

        var result = keys.ToArray();
        for (var i = 0; i < result.Length; i++)
        {
            if (easings[i] is not { } easing) continue;
            // The last key has no successor, so this spare key receives the arriving slope and is
            // then dropped. The name is still checked.
            var end = default(CurveKey);
            ref var next = ref i + 1 < result.Length ? ref result[i + 1] : ref end;
            // Saved because Connect overwrites it. In "0 0 in, 1 2 0 3", Connect sets the second
            // key's arriving slope to 6, and the given 0 is put back below.
            var arrives = next.Arrives;
            if (!Connect(ref result[i], ref next, easing))
                throw new FormatException($"\"{easing}\" is not a way between keys; there are linear, in, out, inOut, backIn, backOut, step");
            // Slopes given as numbers take precedence.
            if (i + 1 < result.Length && easings[i + 1] is null) next = next with { Arrives = arrives };
        }
        return new Curve(result);
    }

    public static Curve Parse(string text, IFormatProvider? culture = null) => Parse(text.AsSpan(), culture);

    public static bool TryParse(ReadOnlySpan<char> text, IFormatProvider? culture, [MaybeNullWhen(false)] out Curve curve)
    {
        try
        {
            curve = Parse(text, culture);
            return true;
        }
        catch (FormatException)
        {
            curve = null;
            return false;
        }
    }

    /// <summary>
    /// A null string becomes an empty span, which has no key, so the result is false.
    /// </summary>
    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? culture, [MaybeNullWhen(false)] out Curve curve) =>
        TryParse(text.AsSpan(), culture, out curve);
}
