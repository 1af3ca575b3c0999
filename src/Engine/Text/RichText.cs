using System.Globalization;

namespace Vantorial.Engine;

/// <summary>
/// Parses markup. Supports b, i, u, color=#rrggbbaa or a name, size=20, +5 or 150%, link=ID, sprite=NAME, space=5 and
/// br. Unclosed tags apply until the end; unknown tags are kept as text.
/// </summary>
public static class RichText
{
    /// <summary>The maximum size of letters and gaps, relative to the surrounding text.</summary>
    private const float LargestFactor = 4;

    /// <summary>The limit of nested tags.</summary>
    private const int MaxOpen = 32;

    private const int LongestTag = 128;

    /// <summary>Escapes text written by players, so that it can be inserted into text with markup.</summary>
    public static string Escape(string text) => text.Replace("<", "<\u200b");

    /// <param name="size">The font size of the surrounding text.</param>
    internal static List<TextSpan> Parse(string text, float size, TextSprites? sprites)
    {
        var spans = new List<TextSpan>();
        var open = new List<(string Name, string Value)>();
        var around = new TextMarks { Size = size };
        var marks = around;
        var from = 0;
        for (var index = text.IndexOf('<'); index >= 0; index = text.IndexOf('<', index))
        {
            var length = text.AsSpan(index, Math.Min(LongestTag, text.Length - index)).IndexOf('>');
            var (name, value) = length > 1 ? Split(text.AsSpan(index + 1, length - 1)) : ("", "");
            var inserted = Insert(name, value, marks, size, sprites);
            if (inserted is null && !TryOpen(name, value, marks, size, open) && !TryClose(name, open))
            {
                index++;
                continue;
            }
            if (index > from) spans.Add(new(text[from..index], marks));
            if (inserted is { } span) spans.Add(span);
            marks = around;
            foreach (var mark in open) marks = Apply(mark.Name, mark.Value, marks, size)!.Value;
            from = index += length + 1;
        }
        if (from < text.Length) spans.Add(new(text[from..], marks));
        return spans;
    }

    /// <summary>Tags ignore case, since whole texts are converted to upper case including their markup.</summary>
    private static (string Name, string Value) Split(ReadOnlySpan<char> tag)
    {
        var equals = tag.IndexOf('=');
        var name = (equals < 0 ? tag : tag[..equals]).Trim().ToString().ToLowerInvariant();
        return (name == "sprite name" ? "sprite" : name, equals < 0 ? "" : tag[(equals + 1)..].Trim().Trim('"').ToString());
    }

    private static TextSpan? Insert(string name, string value, TextMarks marks, float size, TextSprites? sprites) => name switch
    {
        "br" when value == "" => new("\n", marks),
        "sprite" when value != "" && sprites?.FindSprite(value) is { } picture => new("\ufffc", marks, picture),
        "space" when TryNumber(value, out var gap) && gap >= 0 => new("\u00a0", marks, Gap: MathF.Min(gap, size * LargestFactor)),
        _ => null,
    };

    private static bool TryOpen(string name, string value, TextMarks marks, float size, List<(string, string)> open)
    {
        if (open.Count == MaxOpen || Apply(name, value, marks, size) is null) return false;
        open.Add((name, value));
        return true;
    }

    private static bool TryClose(string name, List<(string Name, string Value)> open)
    {
        if (!name.StartsWith('/') || open.FindLastIndex(mark => mark.Name == name[1..]) is not (>= 0 and var last)) return false;
        open.RemoveAt(last);
        return true;
    }

    private static TextMarks? Apply(string name, string value, TextMarks marks, float size) => name switch
    {
        "b" when value == "" => marks with { Bold = true },
        "i" when value == "" => marks with { Italic = true },
        "u" when value == "" => marks with { Underlined = true },
        "link" when value != "" => marks with { Link = value },
        "color" when TryColor(value, out var color) => marks with { Color = color },
        "size" when TrySize(value, marks.Size, out var requested) => marks with { Size = MathF.Min(requested, size * LargestFactor) },
        _ => null,
    };

    private static bool TryColor(string value, out Color color)
    {
        if (Color.TryParse(value, out color)) return true;
        if (System.Drawing.Color.FromName(value) is not { IsKnownColor: true, IsSystemColor: false } named) return false;
        color = new(named.R / 255f, named.G / 255f, named.B / 255f);
        return true;
    }

    private static bool TrySize(string value, float now, out float size)
    {
        if (value.EndsWith('%'))
        {
            if (!TryNumber(value[..^1], out size)) return false;
            size *= now / 100;
        }
        else
        {
            if (!TryNumber(value, out size)) return false;
            if (value[0] is '+' or '-') size += now;
        }
        return size > 0;
    }

    private static bool TryNumber(string value, out float number)
    {
        const NumberStyles style = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
        return float.TryParse(value, style, CultureInfo.InvariantCulture, out number);
    }
}
