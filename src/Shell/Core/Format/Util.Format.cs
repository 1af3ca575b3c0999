/*
 * Turns a template such as "{0,8:N0} gems" and its values into text. A Format call wraps its
 * values in a struct behind a small interface; a shared loop then alternates between copying
 * literal text up to the next item and writing that item's value by its type and specifier. The
 * output collects in a writer that starts on the stack, is passed by reference and has to be
 * finished once, at the end. The same class is a format provider for the platform's composite
 * formatting, and has helpers for Roman numerals, byte sizes and plurals.
 */
using System.Buffers;
using System.Globalization;
using System.Runtime.CompilerServices;
using QV.Config;

namespace QV;

/// <summary>
/// The game's composite formatting, used for all texts that contain numbers. It adds four specifiers to those of the
/// platform: % (percent), + (1.2k, 3.4m), > (shifted by powers of ten) and <see cref="PluralForms">plural(one/many)</see>.
/// </summary>
public sealed partial class Util : IFormatProvider, ICustomFormatter, IStaticLocalizer
{
    /// <summary>
    /// Limits the alignment: "{0,600}" is rejected as a broken item.
    /// </summary>
    private const int MaxItemLength = 512;

    public static readonly LocalizedString METRIC_KILO = LocalizedString.Create("METRIC_KILO", "k");
    public static readonly LocalizedString METRIC_MEGA = LocalizedString.Create("METRIC_MEGA", "m");
    public static readonly LocalizedString METRIC_GIGA = LocalizedString.Create("METRIC_GIGA", "b");
    public static readonly LocalizedString METRIC_TERA = LocalizedString.Create("METRIC_TERA", "t");
    public static readonly LocalizedString METRIC_PETA = LocalizedString.Create("METRIC_PETA", "p");
    public static readonly LocalizedString METRIC_EXA = LocalizedString.Create("METRIC_EXA", "ex");
    public static readonly LocalizedString METRIC_ZETTA = LocalizedString.Create("METRIC_ZETTA", "z");
    public static readonly LocalizedString METRIC_YOTTA = LocalizedString.Create("METRIC_YOTTA", "y");

    /// <summary>
    /// Ordered by powers of 1000, since the number of divisions minus one is the index. It has to
    /// stay below the texts it lists: static fields are initialised in textual order, and the array
    /// would otherwise hold nulls.
    /// </summary>
    private static readonly LocalizedString[] MetricSteps =
        [METRIC_KILO, METRIC_MEGA, METRIC_GIGA, METRIC_TERA, METRIC_PETA, METRIC_EXA, METRIC_ZETTA, METRIC_YOTTA];

    /// <summary>Pass it to a composite formatting call. A plain <c>ToString</c> uses only its culture.</summary>
    public static Util F { get; } = new();

    private Util() { }

    /// <summary>
    /// Returns null for number and date formats, so the platform falls back to the current culture
    /// for them.
    /// </summary>
    public object? GetFormat(Type? formatType) => formatType == typeof(ICustomFormatter) ? this : null;

    string ICustomFormatter.Format(string? format, object? arg, IFormatProvider? formatProvider) => FormatItem(format, arg);

    /// <summary>Replaces the template's items: {index[,alignment][:format]}.</summary>
    public static string Format(string fmt, params ReadOnlySpan<object?> args) => Fill(fmt, new Boxed(args));

    /// <summary>Replaces the items of a template with a single value, without boxing it. An array holds several values.</summary>
    public static string Format<T>(string fmt, T arg)
    {
        // Array covariance applies: a string[] also counts as several values, while an int[] is a
        // single one.
        if (arg is object?[] args) return Fill(fmt, new Boxed(args));
        // Fast path: most labels contain only an integer.
        if (fmt.Length > 6 || !NumberText.IsCount(arg, out var count)) return Fill(fmt, new One<T>(arg));
        // Both templates handled here have at most six characters, so the length check above turns
        // longer ones away before they are compared.
        if (fmt == "{0}") return count.ToString();
        return fmt == "{0:N0}" ? Group(count) : Fill(fmt, new One<T>(arg));
    }

    public static string Format<T1, T2>(string fmt, T1 first, T2 second) => Fill(fmt, new Two<T1, T2>(first, second));

    /// <summary>
    /// Falls back to the platform if the culture doesn't group purely by threes with a
    /// one-character separator.
    /// </summary>
    private static string Group(ulong count)
    {
        Span<char> room = stackalloc char[NumberText.MaxCountLength];
        return NumberText.TryGroup(count, room, out var start) ? new(room[start..]) : count.ToString("N0", CultureInfo.CurrentCulture);
    }

    /// <summary>
    /// Subtracts the largest value that still fits until nothing is left. Pairs such as CM have
    /// entries of their own, so 1994 becomes M, CM, XC, IV.
    /// </summary>
    public static string ArabicToRoman(int number)
    {
        if (number is < 1 or > 3999) return "Nulla";
        var text = new DefaultInterpolatedStringHandler(16, 0);
        for (var i = RomanValues.Length - 1; i >= 0; i--)
            for (; number >= RomanValues[i]; number -= RomanValues[i]) text.AppendLiteral(RomanSymbols[i]);
        return text.ToStringAndClear();
    }

    /// <summary>
    /// Ascending, and parallel to the symbols below: both are read with the same index.
    /// </summary>
    private static ReadOnlySpan<int> RomanValues => [1, 4, 5, 9, 10, 40, 50, 90, 100, 400, 500, 900, 1000];

    private static readonly string[] RomanSymbols = ["I", "IV", "V", "IX", "X", "XL", "L", "XC", "C", "CD", "D", "CM", "M"];

    /// <summary>Zero takes the singular: "0 gem".</summary>
    public static string PluralSingular(long value, string plural, string singular) => value < 2 ? singular : plural;

    public static string GetBytesReadable(long bytes)
    {
        // Math.Abs throws for long.MinValue, which has no positive counterpart.
        var magnitude = bytes == long.MinValue ? long.MaxValue : Math.Abs(bytes);
        if (magnitude < 1024) return bytes.ToString("0 B", CultureInfo.CurrentCulture);
        // Finds the largest unit that the size reaches. Stopping at 6 keeps the shift at 60 bits
        // or fewer; a shift of 70 would wrap round.
        var step = 1;
        while (step < 6 && magnitude >= 1L << 10 * (step + 1)) step++;
        // Shifts to the unit below the target and divides only the last step as a decimal, which
        // keeps the fraction: 1,572,864 bytes are shifted to 1536, and 1536 / 1024 gives "1.5 MB".
        var value = (bytes >> 10 * (step - 1)) / 1024m;
        return value.ToString("0.### ", CultureInfo.CurrentCulture) + ByteUnits[step - 1];
    }

    private static readonly string[] ByteUnits = ["KB", "MB", "GB", "TB", "PB", "EB"];

    public static string UppercaseFirst(string? text) =>
        string.IsNullOrEmpty(text) ? "" : string.Concat(char.ToUpper(text[0], CultureInfo.CurrentCulture).ToString(), text.AsSpan(1));

    // --- The values of a template

    private interface IValues
    {
        /// <summary>
        /// Fill checks the index against this count before it calls Write, so implementations
        /// needn't check it again.
        /// </summary>
        int Count { get; }

        void Write(ref ItemWriter text, int index, ReadOnlySpan<char> format);
    }

    private readonly ref struct Boxed(ReadOnlySpan<object?> values) : IValues
    {
        private readonly ReadOnlySpan<object?> _values = values;

        public int Count => _values.Length;

        public void Write(ref ItemWriter text, int index, ReadOnlySpan<char> format) => WriteValue(ref text, _values[index], format);
    }

    private readonly struct One<T>(T value) : IValues
    {
        public int Count => 1;

        public void Write(ref ItemWriter text, int index, ReadOnlySpan<char> format) => WriteValue(ref text, value, format);
    }

    private readonly struct Two<T1, T2>(T1 first, T2 second) : IValues
    {
        public int Count => 2;

        public void Write(ref ItemWriter text, int index, ReadOnlySpan<char> format)
        {
            // Only 0 and 1 get here, so anything but 0 means the second value.
            if (index == 0) WriteValue(ref text, first, format);
            else WriteValue(ref text, second, format);
        }
    }

    /// <summary>
    /// The type parameter lets each kind of value struct be used without boxing, including the ref
    /// struct that holds a span.
    /// </summary>
    private static string Fill<T>(string fmt, scoped T values) where T : IValues, allows ref struct
    {
        var text = new ItemWriter(stackalloc char[128]);
        var position = 0;
        while (NextItem(fmt, ref position, ref text, out var index, out var alignment, out var format))
        {
            // Values that no item asks for are ignored; an item without a value is an error.
            if (index >= values.Count) throw new FormatException($"\"{fmt}\" asks for value {index}, but there are {values.Count}");
            // Remembers where the item begins, so that padding covers only this item and not the
            // literal text before it.
            var start = text.Length;
            values.Write(ref text, index, format);
            text.Align(start, alignment);
        }
        return text.Finish();
    }

    // --- One item

    private static string FormatItem<T>(string? format, T value)
    {
        var text = new ItemWriter(stackalloc char[256]);
        WriteValue(ref text, value, format);
        return text.Finish();
    }

    private static void WriteValue<T>(ref ItemWriter text, T value, ReadOnlySpan<char> format)
    {
        // Null writes nothing whatever the format is, but its item is still padded to its
        // alignment.
        if (value is null) return;
        // The plural form has to be tested first: it starts with a "p", which would otherwise
        // select the percent format of numbers. An enumeration value without a format shows its
        // name, with one its number.
        if (PluralForms.IsPlural(format)) WritePlural(ref text, value, format);
        else if (!NumberText.IsNumber(value)) WriteOther(ref text, value, format);
        else if (format.IsEmpty && value is Enum) text.Append(value.ToString());
        else WriteNumber(ref text, value, format);
    }

    private static void WritePlural<T>(ref ItemWriter text, T value, ReadOnlySpan<char> format) =>
        text.Append(NumberText.IsNumber(value) ? PluralForms.Choose(format, NumberText.ToDouble(value), CultureInfo.CurrentCulture) : throw Invalid(format));

    private static void WriteNumber<T>(ref ItemWriter text, T value, ReadOnlySpan<char> format)
    {
        // The order of the cases matters. Non-negative integers take the two fast cases at the
        // top; -5 fails their condition and reaches the general cases for the same formats further
        // down.
        switch (format)
        {
            case [] when NumberText.IsCount(value, out var count):
                text.AppendCount(count);
                break;
            case ['N' or 'n', '0'] when NumberText.IsCount(value, out var count):
                text.AppendGrouped(count);
                break;
            case [] or ['G' or 'g' or 'E' or 'e', ..]:
                text.AppendDigits(value, format);
                break;
            // 0.256 becomes 25.6 and the localised sign. Anything after the % is ignored.
            case ['%', ..]:
                text.AppendNumber(NumberText.ToDouble(value) * 100, "#,##0.##");
                text.Append(SkillTexts.PERCENT_SIGN.LocalizedValue);
                break;
            case ['+', ..]:
                WriteSteps(ref text, value, format);
                break;
            case ['>', .. var shift]:
                WriteShifted(ref text, value, shift);
                break;
            // Custom patterns are accepted here only if they start with 0. One that starts with #
            // ends in the exception below.
            case ['0' or 'C' or 'c' or 'F' or 'f' or 'N' or 'n' or 'P' or 'p', ..]:
                text.AppendNumber(value, format);
                break;
            case ['R' or 'r', ..] when value is double or float:
                text.AppendNumber(value, format);
                break;
            // These formats need an integer. The conversion rounds fractions to the nearest one,
            // ties to even, so 2.5 is written as 2; values outside the range of long throw.
            case ['D' or 'd' or 'X' or 'x', ..]:
                text.AppendSpan(Convert.ToInt64(value, CultureInfo.InvariantCulture), format);
                break;
            default:
                throw Invalid(format);
        }
    }

    /// <summary>999,999 becomes 999.9k: cut, never rounded up into the next step.</summary>
    private static void WriteSteps<T>(ref ItemWriter text, T value, ReadOnlySpan<char> format)
    {
        var number = NumberText.Fits(value) ? NumberText.ToDecimal(value) : throw new OverflowException("the number is too large for thousand steps");
        // Only the whole part decides the number of steps. The cast throws outside the range of
        // long, so the largest values, about 9.2e18, end at the sixth step.
        var magnitude = Math.Abs(checked((long)decimal.Floor(number)));
        // The second character limits the steps: 2,500,000 is written as 2.5m with "+", but as
        // 2,500k with "+k".
        var most = format.Length < 2 ? 8 : format[1] switch
        {
            'k' => 1,
            'm' => 2,
            'b' or 'g' => 3,
            't' => 4,
            'p' => 5,
            'e' or 'x' => 6,
            'z' => 7,
            _ => 8,
        };
        var steps = 0;
        if (magnitude >= 1000)
        {
            while (true)
            {
                number /= 1000;
                // The magnitude is still the value before this division, so below 1,000,000 means
                // that the divided number is below 1000. For 1,234,567 the loop runs twice and
                // leaves 1.234567, written as 1.2m.
                if (++steps == most || magnitude < 1_000_000) break;
                magnitude /= 1000;
            }
        }
        if (format.Length > 2)
        {
            // A # already belongs to the pattern, while a step letter is skipped: "+k0.00" leaves
            // "0.00".
            var pattern = format[(format[1] == '#' ? 1 : 2)..];
            // Cuts to as many decimals as the pattern shows, so that formatting has nothing left
            // to round up: 999,999 with "+k0.00" gives 999.99k and not 1000.00k.
            text.AppendNumber(NumberText.Truncate(number, CountDecimals(pattern)), pattern);
        }
        else text.AppendTenths(number);
        if (steps > 0) text.Append(MetricSteps[steps - 1]);
    }

    /// <summary>Counts the digit placeholders after the first decimal point that has any.</summary>
    private static int CountDecimals(ReadOnlySpan<char> pattern)
    {
        // In "0.00" the point is at 1 and only placeholders follow, so the result is 4 - 1 - 1 =
        // 2. In "0.0 x" the space ends the run after one.
        for (var i = 0; i < pattern.Length - 1; i++)
        {
            if (pattern[i] != '.') continue;
            var places = pattern[(i + 1)..].IndexOfAnyExcept('#', '0');
            if (places < 0) return pattern.Length - i - 1;
            if (places > 0) return places;
        }
        return 0;
    }

    /// <summary>
    /// Moves the decimal point to the left: 12345 with "&gt;3" becomes 12.345 and is written as
    /// 12.3.
    /// </summary>
    private static void WriteShifted<T>(ref ItemWriter text, T value, ReadOnlySpan<char> shift)
    {
        // Takes all leading digits as the number of places, so a pattern can't start with a digit:
        // ">30.0" means 30 places and the pattern ".0".
        var digits = shift.IndexOfAnyExceptInRange('0', '9');
        if (digits < 0) digits = shift.Length;
        // Without a usable number of places, the item stays empty and only the log tells of it.
        if (!int.TryParse(shift[..digits], NumberStyles.None, CultureInfo.InvariantCulture, out var places))
        {
            Vantorial.Engine.World.Current.Log.Warning($"Shift Format string was invalid:{shift}");
            return;
        }
        var pattern = shift[digits..];
        if (!NumberText.Fits(value))
        {
            text.AppendNumber(NumberText.ToDouble(value) / Math.Pow(10, places), pattern.IsEmpty ? NumberText.Tenths : pattern);
            return;
        }
        var number = NumberText.ToDecimal(value);
        // Dividing step by step needs no large power of ten, which could overflow a decimal. The
        // test for zero ends the loop early if the number of places is huge.
        for (; places > 0 && number != 0; places--) number /= 10;
        if (pattern.IsEmpty) text.AppendTenths(number);
        else text.AppendNumber(NumberText.Truncate(number, 1), pattern);
    }

    private static void WriteOther<T>(ref ItemWriter text, T value, ReadOnlySpan<char> format)
    {
        // Types that can't be formatted ignore the format instead of failing.
        if (format.IsEmpty || value is not IFormattable formattable)
        {
            text.Append(value!.ToString());
            return;
        }
        try { text.Append(formattable.ToString(format.ToString(), CultureInfo.CurrentCulture)); }
        catch (FormatException error) { throw Invalid(format, error); }
    }

    private static FormatException Invalid(ReadOnlySpan<char> format, Exception? cause = null) =>
        new($"The format of '{format}' is invalid.", cause);

    // --- The template

    /// <summary>Writes the literal text up to the next item. Returns false at the end of the template.</summary>
    private static bool NextItem(string template, ref int at, ref ItemWriter text, out int index, out int alignment, out ReadOnlySpan<char> format)
    {
        index = alignment = 0;
        format = default;
        while (at < template.Length)
        {
            var rest = template.AsSpan(at);
            var brace = rest.IndexOfAny('{', '}');
            if (brace < 0)
            {
                text.Append(rest);
                at = template.Length;
                return false;
            }
            text.Append(rest[..brace]);
            at += brace + 1;
            // A doubled brace stands for a single literal one. The increment skips the second
            // brace, and the search goes on behind it.
            if (at < template.Length && template[at] == rest[brace])
            {
                text.Append(template.AsSpan(at++, 1));
                continue;
            }
            if (rest[brace] == '}') throw Malformed(template);

            // An item ends at the first closing brace, so its format can't contain one.
            var end = template.IndexOf('}', at);
            if (end < 0) throw Malformed(template);
            var item = template.AsSpan(at, end - at);
            at = end + 1;
            // Shortcut for a one-digit index without alignment, such as "{0}" or "{0:N0}". Other
            // items are taken apart below.
            if (item is [>= '0' and <= '9' and var digit, ..] && (item.Length == 1 || item[1] == ':'))
            {
                index = digit - '0';
                if (item.Length > 1) format = item[2..];
                return true;
            }

            // The format has to be split off before the comma is looked for, since it can contain
            // commas itself, as in "{0:0,0}".
            var colon = item.IndexOf(':');
            if (colon >= 0)
            {
                format = item[(colon + 1)..];
                item = item[..colon];
            }
            var comma = item.IndexOf(',');
            if (comma >= 0)
            {
                if (!int.TryParse(item[(comma + 1)..], NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite,
                        CultureInfo.InvariantCulture, out alignment) || Math.Abs(alignment) > MaxItemLength) throw Malformed(template);
                item = item[..comma];
            }
            // Signs aren't allowed, so the index can't be negative and Fill needs to check only
            // the upper end. A name instead of a number is a broken item.
            if (!int.TryParse(item, NumberStyles.AllowTrailingWhite, CultureInfo.InvariantCulture, out index)) throw Malformed(template);
            return true;
        }
        return false;
    }

    private static FormatException Malformed(string template) => new($"the template \"{template}\" has a broken item");

    /// <summary>Builds a text on the stack, and moves to the heap only if it doesn't fit.</summary>
    private ref struct ItemWriter(Span<char> start)
    {
        /// <summary>
        /// Either the caller's stack buffer or the rented array. Only the first Length characters
        /// are valid.
        /// </summary>
        private Span<char> _chars = start;
        private char[]? _rented;

        public int Length { get; private set; }

        public void Append(scoped ReadOnlySpan<char> text)
        {
            if (_chars.Length - Length < text.Length) Grow(text.Length);
            text.CopyTo(_chars[Length..]);
            Length += text.Length;
        }

        /// <summary>
        /// The formatter reports failure if the room is too small; each retry has at least twice
        /// the buffer, until Grow refuses.
        /// </summary>
        public void AppendNumber<T>(T value, ReadOnlySpan<char> format)
        {
            int written;
            while (!NumberText.TryWrite(value, format, _chars[Length..], out written)) Grow(_chars.Length);
            Length += written;
        }

        public void AppendDigits<T>(T value, ReadOnlySpan<char> format)
        {
            int written;
            while (!NumberText.TryWriteDigits(value, format, _chars[Length..], out written)) Grow(_chars.Length);
            Length += written;
        }

        public void AppendCount(ulong count)
        {
            int written;
            while (!count.TryFormat(_chars[Length..], out written)) Grow(_chars.Length);
            Length += written;
        }

        public void AppendGrouped(ulong count)
        {
            Span<char> room = stackalloc char[NumberText.MaxCountLength];
            if (NumberText.TryGroup(count, room, out var start)) Append(room[start..]);
            else AppendNumber(count, "N0");
        }

        /// <summary>Truncates to one decimal, which is omitted if it is zero.</summary>
        public void AppendTenths(decimal value)
        {
            // The fast path multiplies by ten and casts to an unsigned integer, so negative and
            // very large values take the slower one.
            if (value is < 0 or > long.MaxValue / 10)
            {
                AppendNumber(NumberText.Truncate(value, 1), NumberText.Tenths);
                return;
            }
            // 1234.56 becomes 12345, which splits into 1234 and 5 and is written as 1,234.5 in a
            // culture with these signs.
            var (whole, tenth) = Math.DivRem((ulong)(value * 10), 10);
            AppendGrouped(whole);
            if (tenth == 0) return;
            Append(NumberFormatInfo.CurrentInfo.NumberDecimalSeparator);
            AppendCount(tenth);
        }

        public void AppendSpan(long value, ReadOnlySpan<char> format)
        {
            int written;
            while (!value.TryFormat(_chars[Length..], out written, format, CultureInfo.CurrentCulture)) Grow(_chars.Length);
            Length += written;
        }

        /// <summary>
        /// Pads the text written since the given position: on the left for a positive width, on the right for a
        /// negative one.
        /// </summary>
        public void Align(int since, int width)
        {
            var missing = Math.Abs(width) - (Length - since);
            if (width == 0 || missing <= 0) return;
            if (_chars.Length - Length < missing) Grow(missing);
            // Sliced only after a possible Grow, which replaces the buffer. For a positive width
            // the item moves right and the gap before it is filled: 42 with width 5 gets three
            // spaces in front.
            var item = _chars[since..Length];
            if (width > 0) item.CopyTo(_chars[(since + missing)..]);
            _chars.Slice(width > 0 ? since : Length, missing).Fill(' ');
            Length += missing;
        }

        /// <summary>
        /// Has to be the last call: the rented array goes back to the pool, where others can reuse
        /// it, so the text is copied first.
        /// </summary>
        public string Finish()
        {
            var text = new string(_chars[..Length]);
            if (_rented is not null) ArrayPool<char>.Shared.Return(_rented);
            return text;
        }

        /// <summary>The maximum width and precision, since patterns come from text files.</summary>
        private const int Limit = 1 << 20;

        private void Grow(int by)
        {
            // Also ends the retry loops above, which would otherwise keep doubling for a pattern
            // with an enormous precision.
            if (Length + by > Limit) throw new FormatException("the formatted text is too long");
            var larger = ArrayPool<char>.Shared.Rent(Math.Max(_chars.Length * 2, Length + by));
            _chars[..Length].CopyTo(larger);
            // Returned only after its text has been copied. The initial stack buffer was never
            // rented and is simply left behind.
            if (_rented is not null) ArrayPool<char>.Shared.Return(_rented);
            _chars = _rented = larger;
        }
    }
}
