using System.Buffers;
using System.Collections.Frozen;
using System.Text;

namespace QV;

/// <summary>
/// Detects emoji and maps them to their pictures. A character is what players see as one: an emoji of several code
/// points, or any other single code point.
/// </summary>
public static class TextUtil
{
    private const int VariationSelector = 0xfe0f;
    private const int Joiner = 0x200d;

    private static readonly SearchValues<char> Normalized = SearchValues.Create("‘’|“”„°");

    /// <summary>Unicode blocks in which all characters are emoji.</summary>
    private static readonly (int From, int To)[] EmojiBlocks =
    [
        (0x2300, 0x23ff), (0x2600, 0x27bf), (0x1f100, 0x1f1af), (0x1f200, 0x1f25f),
        (0x1f300, 0x1f5ff), (0x1f600, 0x1f64f), (0x1f680, 0x1f6ff), (0x1f900, 0x1f9ff), (0x1fa70, 0x1faff),
    ];

    /// <summary>Characters that are emoji only with a variation selector or a joiner.</summary>
    private static readonly FrozenSet<int> VariationBases = FrozenSet.ToFrozenSet([
        0x23, .. Enumerable.Range(0x2a, 0x39 - 0x2a + 1), 0xa9, 0xae, 0x203c, 0x2049, 0x2122, 0x2139, .. Enumerable.Range(0x2194, 23),
        0x24c2, 0x25aa, 0x25ab, 0x25b6, 0x25c0, 0x25fb, 0x25fc, 0x25fd, 0x25fe, 0x2702, 0x2708, 0x2709, 0x270c, 0x270d, 0x270f, 0x2712,
        0x2714, 0x2716, 0x271d, 0x2721, 0x2733, 0x2734, 0x2744, 0x2747, 0x2757, 0x2763, 0x2764, 0x27a1, 0x2934, 0x2935, 0x2b05, 0x2b06,
        0x2b07, 0x2b1b, 0x2b1c, 0x2b50, 0x2b55, 0x3030, 0x303d, 0x3297, 0x3299, 0x1f004, 0x1f170, 0x1f171, 0x1f17e, 0x1f17f, 0x1f202,
        0x1f21a, 0x1f22f, 0x1f237]);

    /// <summary>
    /// Replaces typographic quotes. The degree sign is an escape for characters that can't be typed: followed by b to
    /// f it is a skin tone, otherwise a joiner.
    /// </summary>
    public static string SeqReplace(string input)
    {
        ArgumentNullException.ThrowIfNull(input);
        if (!input.AsSpan().ContainsAny(Normalized)) return input;
        var text = new StringBuilder(input.Length);
        for (var i = 0; i < input.Length; i++)
        {
            switch (input[i])
            {
                case '‘' or '’' or '|': text.Append('\''); break;
                case '“' or '”' or '„': text.Append('"'); break;
                case '°' when i + 1 < input.Length && input[i + 1] is >= 'b' and <= 'f':
                    text.Append(char.ConvertFromUtf32(0x1f3f0 + (input[++i] - 'a' + 10)));
                    break;
                case '°': text.Append((char)Joiner); break;
                default: text.Append(input[i]); break;
            }
        }
        return text.ToString();
    }

    public static int CharacterCount(string s)
    {
        var chars = CodePoints(s);
        var count = 0;
        for (var i = 0; i < chars.Length && chars[i] != 0; i = EndOf(chars, i) + 1) count++;
        return count;
    }

    /// <summary>Returns a number of whole characters from the given index.</summary>
    public static string SubstrChar(string s, int index, int count)
    {
        var chars = CodePoints(s);
        var text = new StringBuilder();
        for (int i = 0, character = 0; i < chars.Length && chars[i] != 0 && character - index < count; character++)
        {
            var end = EndOf(chars, i);
            for (; i <= end && i < chars.Length && chars[i] != 0; i++)
                if (character >= index) text.Append(char.ConvertFromUtf32(chars[i]));
        }
        return text.ToString();
    }

    /// <summary>Returns the number of UTF-16 units of the character at the index.</summary>
    public static int CharacterLength(string text, int at)
    {
        // Fast path for plain text.
        if (text[at] < 0x80 && (at + 1 == text.Length || text[at + 1] < 0x2000)) return 1;
        return Sequence(text, at, out _);
    }

    /// <summary>
    /// Returns the picture name of the emoji at the index, or an empty name, and its number of UTF-16 units.
    /// </summary>
    public static (string Key, int Length) EmojiAt(string text, int at)
    {
        if (text[at] < 0x2000 && (at + 1 == text.Length || text[at + 1] is not ((char)VariationSelector or (char)Joiner))) return ("", 0);
        var length = Sequence(text, at, out var key);
        return (key, length);
    }

    public static bool IsVS(int c) => c.InRange(0xfe00, 0xfe0f);
    public static bool IsZWJ(int c) => c == Joiner;
    public static bool IsRIS(int c) => c.InRange(0x1f1e6, 0x1f1ff);
    public static bool IsFitzpat(int c) => c.InRange(0x1f3fb, 0x1f3ff);
    public static bool IsHangulSyllable(int c) => c.InRange(0xac00, 0xd7a3);

    public static bool IsEmojiVariant(int c, int nc) => nc == VariationSelector && VariationBases.Contains(c);

    /// <summary>Whether an emoji starts with the code point, given the following one (0 at the end).</summary>
    public static bool IsEmoji(int c, int nc)
    {
        foreach (var (from, to) in EmojiBlocks)
            if (c >= from && c <= to) return true;
        return (IsRIS(c) && IsRIS(nc)) || ((nc is VariationSelector or Joiner) && VariationBases.Contains(c));
    }

    /// <summary>
    /// Finds the end of an emoji: flags are pairs, skin tones and selectors extend the previous code point, and
    /// joiners link two emoji.
    /// </summary>
    /// <param name="endIndex">The last code point of the emoji.</param>
    /// <returns>The name of its picture, such as "1f468-1f469-1f467", or an empty text.</returns>
    public static string ValidateEmojiRange(ReadOnlySpan<int> chars, int startIndex, ref int endIndex)
    {
        var key = new StringBuilder();
        var previous = Joiner;
        for (var i = startIndex; i < chars.Length; i++)
        {
            var (c, next) = (chars[i], i + 1 < chars.Length ? chars[i + 1] : 0);
            if (c == 0) return Stop(i - 1, ref endIndex);
            if (IsFitzpat(c))
            {
                if (!IsEmoji(previous, 0)) return Fail(i, ref endIndex);
                key.Append('-').Append($"{c:x4}");
                if (next != Joiner) return Stop(i, ref endIndex);
            }
            else if (IsRIS(c))
            {
                if (previous == Joiner)
                {
                    key.Append($"{c:x4}");
                    previous = c;
                }
                else if (IsRIS(previous))
                {
                    key.Append('-').Append($"{c:x4}");
                    return Stop(i, ref endIndex);
                }
                else return key.Length == 0 ? Fail(i, ref endIndex) : Stop(i - 1, ref endIndex);
            }
            else if (IsEmoji(c, next))
            {
                if (key.Length > 0 && key[^1] != '-') return Stop(i - 1, ref endIndex);
                if (previous != Joiner) return Fail(i, ref endIndex);
                key.Append($"{c:x4}");
                previous = c;
            }
            else if (c == Joiner)
            {
                if (!IsEmoji(previous, 0) && !IsFitzpat(previous)) return Fail(i, ref endIndex);
                key.Append('-');
                previous = Joiner;
            }
            else if (IsVS(next) && !IsVS(c))
            {
                key.Append($"{c:x4}");
                previous = c;
            }
            else if (!IsVS(c)) return Stop(i - 1, ref endIndex);
            else if (!IsEmoji(previous, c)) return Fail(i, ref endIndex);
            else if (next == Joiner)
            {
                key.Append('-');
                previous = Joiner;
                i++;
            }
            else if (IsFitzpat(next))
            {
                key.Append('-').Append($"{next:x4}");
                return Stop(i + 1, ref endIndex);
            }
            else return Stop(i, ref endIndex);
        }
        return Stop(chars.Length - 1, ref endIndex);

        string Stop(int at, ref int end)
        {
            end = at;
            return key.ToString();
        }

        static string Fail(int at, ref int end)
        {
            end = at;
            return "";
        }
    }

    /// <summary>Returns a range of code points as text.</summary>
    /// <param name="endIndex">The last code point.</param>
    public static string EncodeEmojiRange(ReadOnlySpan<int> chars, int startIndex, int endIndex)
    {
        var text = new StringBuilder();
        foreach (var c in chars[startIndex..(endIndex + 1)]) text.Append(char.ConvertFromUtf32(c));
        return text.ToString();
    }

    /// <summary>The array is as long as the text, with zeros at the end. Unpaired surrogates are ignored.</summary>
    private static int[] CodePoints(ReadOnlySpan<char> text)
    {
        var chars = new int[text.Length];
        var count = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (!char.IsHighSurrogate(text[i])) chars[count++] = text[i];
            else if (i + 1 < text.Length && char.IsLowSurrogate(text[i + 1])) chars[count++] = char.ConvertToUtf32(text[i], text[++i]);
        }
        return chars;
    }

    private static int EndOf(ReadOnlySpan<int> chars, int at)
    {
        var end = at;
        if (IsEmoji(chars[at], at + 1 < chars.Length ? chars[at + 1] : 0)) ValidateEmojiRange(chars, at, ref end);
        return Math.Max(at, end);
    }

    private static int Sequence(string text, int at, out string key)
    {
        // The limit stops maliciously long chains of joiners.
        const int longest = 40;
        key = "";
        if (char.IsHighSurrogate(text[at]) && (at + 1 == text.Length || !char.IsLowSurrogate(text[at + 1]))) return 1;
        var chars = CodePoints(text.AsSpan(at, Math.Min(longest, text.Length - at)));
        var end = 0;
        if (IsEmoji(chars[0], chars.Length > 1 ? chars[1] : 0)) key = ValidateEmojiRange(chars, 0, ref end);
        var length = 0;
        for (var i = 0; i <= Math.Max(0, end); i++) length += chars[i] > char.MaxValue ? 2 : 1;
        return length;
    }
}
