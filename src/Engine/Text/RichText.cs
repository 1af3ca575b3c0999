using System.Globalization;

namespace Vantorial.Engine;

/// <summary>
/// Takes a text with markup apart. It knows b, i, u, color=#rrggbb, alpha=#aa, size=20 or size=150%, link=ID,
/// sprite=NAME and br. What it does not know, or what is not closed, stays as it was written.
/// </summary>
internal static class RichText
{
    /// <summary>Markup of a text from outside can't make letters larger than this.</summary>
    private const float LargestSize = 8;

    /// <summary>More open marks than anybody would write.</summary>
    private const int MostOpen = 32;

    public static List<TextSpan> Parse(string text, bool rich)
    {
        var spans = new List<TextSpan>();
        if (!rich || text.IndexOf('<') < 0)
        {
            if (text.Length > 0) spans.Add(new(text, default));
            return spans;
        }
        var open = new Stack<(string Name, TextMarks Before)>();
        var marks = default(TextMarks);
        var from = 0;
        for (var at = text.IndexOf('<'); at >= 0; at = text.IndexOf('<', at))
        {
            var end = text.IndexOf('>', at);
            if (end < 0) break;
            if (!TryTag(text[(at + 1)..end], marks, open, out var next, out var inserted))
            {
                at++;
                continue;
            }
            if (at > from) spans.Add(new(text[from..at], marks));
            if (inserted is { } span) spans.Add(span);
            marks = next;
            from = at = end + 1;
        }
        if (from < text.Length) spans.Add(new(text[from..], marks));
        return spans;
    }

    /// <summary>The text alone, as a search or a count of letters sees it.</summary>
    public static string Strip(string text) => string.Concat(Parse(text, rich: true).Select(span => span.Text));

    private static bool TryTag(string tag, TextMarks now, Stack<(string Name, TextMarks Before)> open, out TextMarks next, out TextSpan? inserted)
    {
        (next, inserted) = (now, null);
        if (tag.StartsWith('/'))
        {
            if (!open.TryPeek(out var last) || last.Name != tag[1..]) return false;
            next = open.Pop().Before;
            return true;
        }
        var equals = tag.IndexOf('=');
        var name = (equals < 0 ? tag : tag[..equals]).TrimEnd();
        var value = equals < 0 ? "" : tag[(equals + 1)..].Trim().Trim('"');
        if (name.StartsWith("sprite", StringComparison.Ordinal) && value != "")
        {
            inserted = new("\ufffc", now with { Sprite = value });
            return true;
        }
        if (name == "br")
        {
            inserted = new("\n", now);
            return true;
        }
        TextMarks? changed = name switch
        {
            "b" => now with { Bold = true },
            "i" => now with { Italic = true },
            "u" => now with { Underlined = true },
            "link" when value != "" => now with { Link = value },
            "color" when Color.TryParse(value, out var color) => now with { Color = color },
            "alpha" when byte.TryParse(value.TrimStart('#'), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var alpha) =>
                now with { Color = (now.Color ?? Color.White).WithAlpha(alpha / 255f) },
            "size" when TrySize(value, out var factor, out var size) => now with { SizeFactor = factor, Size = size },
            _ => null,
        };
        if (changed is not { } marks || open.Count == MostOpen) return false;
        open.Push((name, now));
        next = marks;
        return true;
    }

    private static bool TrySize(string value, out float factor, out float size)
    {
        (factor, size) = (0, 0);
        var isPart = value.EndsWith('%');
        if (!float.TryParse(value.TrimEnd('%'), NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number) || number <= 0) return false;
        if (isPart) factor = Math.Min(number / 100, LargestSize);
        else size = Math.Min(number, LargestSize * 40);
        return true;
    }
}

/// <summary>A piece of text with one look.</summary>
internal readonly record struct TextSpan(string Text, TextMarks Marks);

internal readonly record struct TextMarks(
    bool Bold, bool Italic, bool Underlined, Color? Color, float SizeFactor, float Size, string? Link, string? Sprite);
