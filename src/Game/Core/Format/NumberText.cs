using System.Globalization;
using System.Numerics;

namespace QV;

/// <summary>
/// Writes numbers as the game's texts expect them: floating values are cut to the digits that they really hold (15,
/// or 7 for short ones) before anything else, and every rounding goes half away from zero. Plain number formatting
/// works on the binary value and would show 2.675 as 2.67.
/// </summary>
internal static class NumberText
{
    private const int DoubleDigits = 15;
    private const int FloatDigits = 7;

    /// <summary>Largest power of ten that a decimal can hold with all 15 digits.</summary>
    private const double DecimalLimit = 7.9e27;

    /// <summary>A decimal divided by this keeps its value and drops the zeros at its end.</summary>
    private const decimal NoTrailingZeros = 1.000000000000000000000000000000000m;

    private static readonly decimal[] PowersOfTen =
        [1, 10, 100, 1_000, 10_000, 100_000, 1_000_000, 10_000_000, 100_000_000, 1_000_000_000, 10_000_000_000];

    /// <summary>One value of a known type, without a box for those that are common.</summary>
    public static bool IsNumber<T>(T value) => value is sbyte or byte or short or ushort or int or uint or long or ulong
        or float or double or decimal or Enum;

    public static decimal ToDecimal<T>(T value) => value switch
    {
        int number => number,
        long number => number,
        double number => Cut(number, DoubleDigits),
        float number => Cut(number, FloatDigits),
        decimal number => number,
        uint number => number,
        ulong number => number,
        short number => number,
        ushort number => number,
        byte number => number,
        sbyte number => number,
        Enum => Convert.ToDecimal(Convert.ToInt64(value)),
        _ => throw new ArgumentException($"{typeof(T).Name} is no number"),
    };

    public static double ToDouble<T>(T value) => value switch
    {
        double number => number,
        float number => number,
        _ => (double)ToDecimal(value),
    };

    /// <summary>Whether a decimal holds the value, as it does for all but astronomic ones.</summary>
    public static bool Fits<T>(T value) => value switch
    {
        double number => Math.Abs(number) < DecimalLimit,
        float number => Math.Abs(number) < DecimalLimit,
        _ => true,
    };

    /// <summary>Standard specifiers and custom patterns.</summary>
    public static bool TryWrite<T>(T value, ReadOnlySpan<char> format, Span<char> to, out int written)
    {
        if (format is ['R' or 'r', ..])
            return ((ISpanFormattable)value!).TryFormat(to, out written, format, CultureInfo.CurrentCulture);
        if (!Fits(value)) return TryWriteHuge(ToDouble(value), format, to, out written);
        if (value is int whole && format is ['N' or 'n', '0'])
            return whole.TryFormat(to, out written, "N0", CultureInfo.CurrentCulture);
        return TryWrite(ToDecimal(value), format, to, out written);
    }

    /// <summary>A value that rounds to nothing has no sign.</summary>
    public static bool TryWrite(decimal value, ReadOnlySpan<char> format, Span<char> to, out int written)
    {
        if (!value.TryFormat(to, out written, format, CultureInfo.CurrentCulture)) return false;
        if (value >= 0 || to[..written].IndexOfAnyInRange('1', '9') >= 0) return true;
        return (-value).TryFormat(to, out written, format, CultureInfo.CurrentCulture);
    }

    private static bool TryWriteHuge(double value, ReadOnlySpan<char> format, Span<char> to, out int written) =>
        double.IsFinite(value)
            ? BigInteger.Parse(value.ToString("E14", CultureInfo.InvariantCulture), NumberStyles.Float, CultureInfo.InvariantCulture)
                .TryFormat(to, out written, format, CultureInfo.CurrentCulture)
            : value.TryFormat(to, out written, format, CultureInfo.CurrentCulture);

    /// <summary>
    /// Formats that count leading digits, G and E. Without a format numbers are never grouped, and scientific only where
    /// nothing else is readable.
    /// </summary>
    public static bool TryWriteDigits<T>(T value, ReadOnlySpan<char> format, Span<char> to, out int written)
    {
        var culture = CultureInfo.CurrentCulture;
        if (value is double or float)
        {
            if (format is [] or ['G' or 'g']) format = value is double ? "G15" : "G7";
            // A decimal would lose digits of very small numbers. Who asks for more than a value is sure of gets its bits.
            var asksForBits = int.TryParse(format[1..], out var digits) && digits > DoubleDigits;
            return asksForBits || !Fits(value) || Math.Abs(ToDouble(value)) is > 0 and < 1e-13
                ? ToDouble(value).TryFormat(to, out written, format, culture)
                : ToDecimal(value).TryFormat(to, out written, format, culture);
        }
        return value switch
        {
            decimal number => (number / NoTrailingZeros).TryFormat(to, out written, format, culture),
            Enum => Convert.ToInt64(value).TryFormat(to, out written, format, culture),
            _ => ((ISpanFormattable)value!).TryFormat(to, out written, format, culture),
        };
    }

    /// <summary>Cut towards zero; more than ten decimals count as none.</summary>
    public static decimal Truncate(decimal value, int decimals)
    {
        if (decimals is < 1 or > 10) return decimal.Truncate(value);
        var whole = decimal.Truncate(value);
        var power = PowersOfTen[decimals];
        return whole + decimal.Truncate((value - whole) * power) / power;
    }

    /// <summary>The value's leading digits as a decimal. Ties go away from zero.</summary>
    private static decimal Cut(double value, int digits)
    {
        if (value == Math.Truncate(value) && Math.Abs(value) < 1e7) return (decimal)value;
        Span<char> text = stackalloc char[48];
        // Ten digits more than are kept: enough to see on which side of a tie the value lies.
        if (!value.TryFormat(text, out var length, digits == DoubleDigits ? "E24" : "E16", CultureInfo.InvariantCulture))
            return (decimal)value;

        var mark = text[..length].IndexOf('E');
        var exponent = int.Parse(text[(mark + 1)..length], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);
        var negative = text[0] == '-';
        Int128 kept = 0;
        var seen = 0;
        foreach (var c in text[(negative ? 1 : 0)..mark])
        {
            if (c == '.') continue;
            if (seen++ < digits) kept = kept * 10 + (c - '0');
            else
            {
                if (c >= '5') kept++;
                break;
            }
        }
        var scale = digits - 1 - exponent;
        // Too small for 28 decimals: nothing of it could ever be shown.
        if (scale > 28 + digits) return 0;
        while (scale > 28) (kept, scale) = (kept / 10, scale - 1);
        var result = (decimal)kept;
        for (; scale < 0; scale++) result *= 10;
        if (scale > 0) result = new decimal((int)(uint)(kept & uint.MaxValue), (int)(uint)(kept >> 32 & uint.MaxValue), 0, false, (byte)scale);
        return (negative ? -result : result) / NoTrailingZeros;
    }
}
