using System.Text.RegularExpressions;
using QV.Protocol;

namespace QV.Server;

/// <summary>Checks texts that players write for others, like the client's input fields.</summary>
internal static partial class PlayerTexts
{
    /// <summary>No text is longer, in UTF-16 units. Checking a much longer one would take long.</summary>
    private const int Longest = 5_000;

    /// <summary>Trims a text, and refuses markup and banned words.</summary>
    public static string Check(string text, Player player)
    {
        var trimmed = text.Trim();
        if (trimmed.Length > Longest) throw Refusal.ForPlayer(player, ServerTexts.TextLength);
        if (HasMarkup(trimmed) || Words().Matches(trimmed).Any(word => player.Game.Rules.RefusedWords.Contains(word.Value, StringComparer.OrdinalIgnoreCase)))
            throw Refusal.ForPlayer(player, ServerTexts.TextRefused, ErrorReason.PlayerDisplay_ProfanityFilter);
        return trimmed;
    }

    /// <param name="min">The shortest text in characters, as players count them.</param>
    /// <inheritdoc cref="Check(string, Player)"/>
    public static string Check(string text, int min, int max, Player player)
    {
        var trimmed = Check(text, player);
        if (TextLength.IsTooLong(trimmed, max) || TextLength.IsTooShort(trimmed, min)) throw Refusal.ForPlayer(player, ServerTexts.TextLength);
        return trimmed;
    }

    /// <summary>Checks the name or tag of a guild.</summary>
    /// <inheritdoc cref="Check(string, int, int, Player)"/>
    public static string CheckName(string name, int min, int max, Player player)
    {
        var trimmed = Check(name, min, max, player);
        if (PlayerNames.ContainsRefused(trimmed, player.Game.Rules))
            throw Refusal.ForPlayer(player, ServerTexts.TextRefused, ErrorReason.PlayerDisplay_ProfanityFilter);
        return trimmed;
    }

    /// <summary>Whether a line has something in angle brackets, which clients remove while the player types.</summary>
    private static bool HasMarkup(string text)
    {
        foreach (var line in text.AsSpan().EnumerateLines())
            if (line.IndexOf('<') is >= 0 and var start && line[start..].Contains('>')) return true;
        return false;
    }

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Words();
}
