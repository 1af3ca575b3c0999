using QV.Config;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds colours that the client can't parse.</summary>
internal static class ColorCheck
{
    public static IEnumerable<string> Check(Data data) =>
        from entry in Members.Walk(data)
        from field in entry.Record.Shape.Fields
        where field.Member.EndsWith("ColorHex", StringComparison.Ordinal) || field.Member.EndsWith("RibbonColor", StringComparison.Ordinal)
        let color = entry.Record[field.Member] as string
        // Packs without a banner need none.
        where !string.IsNullOrEmpty(color) || entry.Record is not GachaOffer
        let problem = FindProblem(color ?? "")
        where problem is not null
        select $"{entry.Place}.{field.Member}: {problem}";

    /// <param name="corners">The number of colours; four for a gradient over the corners of a text.</param>
    /// <returns>The problem; null if the colours are valid.</returns>
    public static string? FindProblem(string text, int corners = 1)
    {
        var colors = text.Split(',', StringSplitOptions.TrimEntries);
        if (colors.Length != corners) return $"\"{text}\" is not {corners} of #rrggbb or #rrggbbaa";
        // The short form #rgb is only valid in scene files.
        return Array.Find(colors, static color => color.Length is not (7 or 9) || !Color.TryParse(color, out _)) is { } odd
            ? $"\"{odd}\" is not a colour; write #rrggbb or #rrggbbaa" : null;
    }
}
