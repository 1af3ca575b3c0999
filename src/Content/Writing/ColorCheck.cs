using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds colours that the game could not read.</summary>
internal static class ColorCheck
{
    public static IEnumerable<string> Check(Data data) =>
        from entry in Members.Walk(data)
        from field in entry.Record.Shape.Fields
        where field.Member.EndsWith("ColorHex", StringComparison.Ordinal) || field.Member.EndsWith("RibbonColor", StringComparison.Ordinal)
        let color = entry.Record[field.Member] as string
        where !string.IsNullOrEmpty(color)
        let problem = Judge(color)
        where problem is not null
        select $"{entry.Place}.{field.Member}: {problem}";

    /// <param name="corners">Four for a text that changes its colour from corner to corner.</param>
    /// <returns>Null for what can be read.</returns>
    public static string? Judge(string text, int corners = 1)
    {
        var colors = text.Split(',', StringSplitOptions.TrimEntries);
        if (colors.Length != corners) return $"\"{text}\" is not {corners} of #rrggbb or #rrggbbaa";
        // The short form is for scene files.
        return Array.Find(colors, static color => color.Length is not (7 or 9) || !Color.TryParse(color, out _)) is { } odd ? $"\"{odd}\" is no colour; write #rrggbb or #rrggbbaa" : null;
    }
}
