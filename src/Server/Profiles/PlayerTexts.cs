using System.Text.RegularExpressions;

namespace QV.Server;

/// <summary>Checks texts that players write for others, like the client's input fields.</summary>
internal static partial class PlayerTexts
{
    /// <summary>Trims a text, and refuses markup and banned words.</summary>
    public static string Check(string text, Player player)
    {
        var trimmed = text.Trim();
        if (Markup().IsMatch(trimmed) || Words().Matches(trimmed)
            .Any(word => player.Game.Rules.RefusedWords.Contains(word.Value, StringComparer.OrdinalIgnoreCase)))
            throw new Refusal(player.Translate(ServerTexts.TextRefused));
        return trimmed;
    }

    /// <param name="min">The shortest text in characters, as players count them.</param>
    /// <inheritdoc cref="Check(string, Player)"/>
    public static string Check(string text, int min, int max, Player player)
    {
        var trimmed = Check(text, player);
        return TextLength.IsTooLong(trimmed, max) || TextLength.IsTooShort(trimmed, min) ? throw new Refusal(player.Translate(ServerTexts.TextLength))
            : trimmed;
    }

    /// <summary>Checks a name, in which banned words are refused even as parts of longer ones.</summary>
    public static string CheckName(string name, int min, int max, Player player)
    {
        var trimmed = Check(name, min, max, player);
        return player.Game.Rules.RefusedWords.Exists(word => trimmed.Contains(word, StringComparison.OrdinalIgnoreCase)) || trimmed.Any(char.IsControl)
            ? throw new Refusal(player.Translate(ServerTexts.TextRefused)) : trimmed;
    }

    [GeneratedRegex("<.*>")]
    private static partial Regex Markup();

    [GeneratedRegex(@"\p{L}+")]
    private static partial Regex Words();
}
