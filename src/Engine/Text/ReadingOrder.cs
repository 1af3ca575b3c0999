namespace Vantorial.Engine;

/// <summary>
/// Determines the bidi embedding levels of mixed text: even levels are left-to-right, odd ones right-to-left. Explicit
/// direction overrides are ignored.
/// </summary>
internal static class ReadingOrder
{
    private enum Kind { Neutral, Left, Right, Number }

    /// <summary>Returns a level for each UTF-16 unit, or null if the whole text is left-to-right.</summary>
    public static byte[]? LevelsOf(string text)
    {
        if (!text.Any(IsRightToLeft)) return null;
        var levels = new byte[text.Length];
        for (var start = 0; start < text.Length;)
        {
            var end = text.IndexOf('\n', start) is >= 0 and var at ? at + 1 : text.Length;
            Resolve(text.AsSpan(start, end - start), levels.AsSpan(start, end - start));
            start = end;
        }
        return levels;
    }

    private static void Resolve(ReadOnlySpan<char> paragraph, Span<byte> levels)
    {
        var kinds = new Kind[paragraph.Length];
        var around = Kind.Left;
        for (var i = paragraph.Length - 1; i >= 0; i--)
        {
            kinds[i] = KindOf(paragraph[i]);
            if (kinds[i] is Kind.Left or Kind.Right) around = kinds[i];
        }
        JoinNumbers(paragraph, kinds, around);

        var before = around;
        for (var i = 0; i < kinds.Length;)
        {
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral) end++;
            if (end > i)
            {
                // Neutral characters between two words of the same direction take that direction.
                var after = end < kinds.Length ? kinds[end] : around;
                var direction = Side(before) == Side(after) ? Side(before) : around;
                kinds.AsSpan(i, end - i).Fill(direction);
                i = end;
                continue;
            }
            before = kinds[i++];
        }
        for (var i = 0; i < kinds.Length; i++)
            levels[i] = (byte)(kinds[i] == Kind.Right ? 1 : kinds[i] == Kind.Number || around == Kind.Right ? 2 : 0);

        static Kind Side(Kind kind) => kind == Kind.Number ? Kind.Right : kind;
    }

    /// <summary>Numbers after a right-to-left word form their own runs, including their separators and signs.</summary>
    private static void JoinNumbers(ReadOnlySpan<char> paragraph, Kind[] kinds, Kind around)
    {
        var word = around;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] is Kind.Left or Kind.Right) word = kinds[i];
            else if (kinds[i] == Kind.Number && word == Kind.Left) kinds[i] = Kind.Left;
            else if (i > 0 && i + 1 < kinds.Length && paragraph[i] is '.' or ',' or ':' or '/' or '+' or '-'
                && kinds[i - 1] == Kind.Number && char.IsDigit(paragraph[i + 1])) kinds[i] = Kind.Number;
            else if (i > 0 && paragraph[i] is '%' or '$' or '€' && kinds[i - 1] == Kind.Number) kinds[i] = Kind.Number;
        }
    }

    private static Kind KindOf(char letter) => letter switch
    {
        _ when IsRightToLeft(letter) => Kind.Right,
        _ when char.IsDigit(letter) => Kind.Number,
        _ when char.IsLetter(letter) => Kind.Left,
        _ => Kind.Neutral,
    };

    private static bool IsRightToLeft(char letter) => letter
        is >= '\u0590' and <= '\u08ff' or >= '\ufb1d' and <= '\ufdff' or >= '\ufe70' and <= '\ufefc';
}
