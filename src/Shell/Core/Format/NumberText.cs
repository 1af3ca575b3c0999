using System.Globalization;
using System.Numerics;

namespace QV;

/// <summary>
/// Formats numbers for the game's texts. Floating-point values are first rounded to their reliable digits (15, or 7
/// for single precision), and all rounding is half away from zero. The platform's formatting works on the binary
/// value and would show 2.675 as 2.67.
/// </summary>
internal static class NumberText
{
    private const int DoubleDigits = 15;
    private const int FloatDigits = 7;

    /// <summary>The format of abbreviated numbers: 1,234.5</summary>
    public const string Tenths = "#,##0.#";

    /// <summary>The largest power of ten that a decimal can hold with all 15 digits.</summary>
    private const double DecimalLimit = 7.9e27;

    /// <summary>Dividing a decimal by this keeps its value and drops trailing zeros.</summary>
    private const decimal NoTrailingZeros = 1.000000000000000000000000000000000m;

    private static readonly decimal[] PowersOfTen =
        [1, 10, 100, 1_000, 10_000, 100_000, 1_000_000, 10_000_000, 100_000_000, 1_000_000_000, 10_000_000_000];

    /// <summary>Handles one value of a known type, without boxing the common types.</summary>
    public static bool IsNumber<T>(T value) => value is sbyte or byte or short or ushort or int or uint or long or ulong
        or float or double or decimal or Enum;

    /// <summary>Whether the value is a non-negative integer, as in most labels.</summary>
    public static bool IsCount<T>(T value, out ulong count)
    {
        var whole = value switch
        {
            int number => number,
            long number => number,
            uint number => number,
            short number => number,
            ushort number => number,
            byte number => number,
            _ => -1,
        };
        count = (ulong)whole;
        return whole >= 0;
    }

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
        _ => throw new ArgumentException($"{typeof(T).Name} is not a number"),
    };

    public static double ToDouble<T>(T value) => value switch
    {
        double number => number,
        float number => number,
        _ => (double)ToDecimal(value),
    };

    /// <summary>Whether the value fits in a decimal. Only extremely large ones don't.</summary>
    public static bool Fits<T>(T value) => value switch
    {
        double number => Math.Abs(number) < DecimalLimit,
        float number => Math.Abs(number) < DecimalLimit,
        _ => true,
    };

    /// <summary>Handles standard specifiers and custom patterns.</summary>
    public static bool TryWrite<T>(T value, ReadOnlySpan<char> format, Span<char> to, out int written)
    {
        if (format is ['R' or 'r', ..])
            return ((ISpanFormattable)value!).TryFormat(to, out written, format, CultureInfo.CurrentCulture);
        if (!Fits(value)) return TryWriteHuge(ToDouble(value), format, to, out written);
        // Unlike a floating-point value, a decimal that rounds to zero has no sign.
        return ToDecimal(value).TryFormat(to, out written, format, CultureInfo.CurrentCulture);
    }

    /// <summary>The buffer size for the largest integer with its separators.</summary>
    public const int MaxCountLength = 26;

    /// <summary>
    /// Writes 1,234,567 to the end of a buffer of <see cref="MaxCountLength"/> characters, if the culture groups by
    /// thousands.
    /// </summary>
    public static bool TryGroup(ulong count, Span<char> to, out int start)
    {
        start = to.Length;
        if (!ThousandsSign(out var sign)) return false;
        for (; count >= 1000; count /= 1000)
        {
            var group = (uint)(count % 1000);
            to[--start] = (char)('0' + group % 10);
            to[--start] = (char)('0' + group / 10 % 10);
            to[--start] = (char)('0' + group / 100);
            to[--start] = sign;
        }
        var rest = (uint)count;
        do to[--start] = (char)('0' + rest % 10);
        while ((rest /= 10) > 0);
        return true;
    }

    private static bool ThousandsSign(out char sign)
    {
        var culture = NumberFormatInfo.CurrentInfo;
        var known = _thousands;
        if (known.Culture != culture) _thousands = known = Thousands.Of(culture);
        sign = known.Sign;
        return sign != default;
    }

    private static Thousands _thousands = Thousands.Of(NumberFormatInfo.InvariantInfo);

    /// <summary>
    /// Caches the separator, since reading a culture's group sizes copies them. Cultures that can still change are
    /// not cached.
    /// </summary>
    private sealed record Thousands(NumberFormatInfo Culture, char Sign)
    {
        public static Thousands Of(NumberFormatInfo culture) =>
            new(culture, culture is { IsReadOnly: true, NumberGroupSizes: [3], NumberGroupSeparator: [var sign] } ? sign : default);
    }

    private static bool TryWriteHuge(double value, ReadOnlySpan<char> format, Span<char> to, out int written) =>
        double.IsFinite(value)
            ? BigInteger.Parse(value.ToString("E14", CultureInfo.InvariantCulture), NumberStyles.Float, CultureInfo.InvariantCulture)
                .TryFormat(to, out written, format, CultureInfo.CurrentCulture)
            : value.TryFormat(to, out written, format, CultureInfo.CurrentCulture);

    /// <summary>
    /// Handles the formats G and E, which count significant digits. Without a format, numbers are never grouped, and
    /// use scientific notation only if nothing else is readable.
    /// </summary>
    public static bool TryWriteDigits<T>(T value, ReadOnlySpan<char> format, Span<char> to, out int written)
    {
        var culture = CultureInfo.CurrentCulture;
        if (value is double or float)
        {
            if (format is [] or ['G' or 'g']) format = value is double ? "G15" : "G7";
            // A decimal would lose digits of very small numbers. If more digits are requested than the type
            // guarantees, the binary value is formatted.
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

    /// <summary>Truncates towards zero. More than ten decimals count as none.</summary>
    public static decimal Truncate(decimal value, int decimals)
    {
        if (decimals is < 1 or > 10) return decimal.Truncate(value);
        var whole = decimal.Truncate(value);
        var power = PowersOfTen[decimals];
        return whole + decimal.Truncate((value - whole) * power) / power;
    }

    /// <summary>
    /// Rounds to the given number of significant digits and returns a decimal. Ties round away from zero.
    /// </summary>
    private static decimal Cut(double value, int digits)
    {
        if (value == Math.Truncate(value) && Math.Abs(value) < 1e7) return (decimal)value;
        var size = Math.Abs(value);
        var power = Powers.BinarySearch(size);
        if (power < 0) power = ~power - 1;
        var scale = digits - 1 - (power + LowestPower);
        if (power < 0 || scale < 0) return CutRare(value, digits);

        // The value is mantissa / 2^shift: times 10^scale that is exact in 128 bits, and one bit too many tells how to round.
        var bits = BitConverter.DoubleToUInt64Bits(size);
        var mantissa = bits & (1ul << 52) - 1 | 1ul << 52;
        var shift = 1075 - (int)(bits >> 52);
        var kept = (ulong)(mantissa * WholePowers[scale] >> shift - 1) + 1 >> 1;
        for (; scale > 0 && kept % 10 == 0; scale--) kept /= 10;
        return new decimal((int)(uint)kept, (int)(kept >> 32), 0, value < 0, (byte)scale);
    }

    private const int LowestPower = -8;

    private static ReadOnlySpan<double> Powers =>
        [1e-8, 1e-7, 1e-6, 1e-5, 1e-4, 1e-3, 1e-2, 1e-1, 1, 1e1, 1e2, 1e3, 1e4, 1e5, 1e6, 1e7, 1e8, 1e9, 1e10, 1e11, 1e12, 1e13, 1e14, 1e15];

    private static readonly UInt128[] WholePowers = [.. Enumerable.Range(0, DoubleDigits - LowestPower).Select(power => (UInt128)BigInteger.Pow(10, power))];

    /// <summary>Like <see cref="Cut"/>, for very large and very small values. Formats and parses them.</summary>
    private static decimal CutRare(double value, int digits)
    {
        Span<char> text = stackalloc char[48];
        // Formats ten digits more than are kept, which is enough to decide ties.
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
        // Values too small for 28 decimals would always show as zero.
        if (scale > 28 + digits) return 0;
        while (scale > 28) (kept, scale) = (kept / 10, scale - 1);
        var result = (decimal)kept;
        for (; scale < 0; scale++) result *= 10;
        if (scale > 0) result = new decimal((int)(uint)(kept & uint.MaxValue), (int)(uint)(kept >> 32 & uint.MaxValue), 0, false, (byte)scale);
        return (negative ? -result : result) / NoTrailingZeros;
    }
}
