using System.Text.RegularExpressions;
using QV.Protocol;

namespace QV.Server;

/// <summary>Checks names: length, allowed characters, banned words, and uniqueness.</summary>
internal static partial class PlayerNames
{
    /// <summary>Names of guilds follow the same rule. In names, banned words are refused even as parts of longer ones.</summary>
    public static bool ContainsRefused(string name, Rules rules) =>
        Invisible().IsMatch(name) || rules.RefusedNames.Concat(rules.RefusedWords).Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase));

    public static void Check(string name, Player player)
    {
        var (settings, game) = (player.Game.Config.Settings, player.Game);
        if (name.Length == 0 || name.Length > settings.PlayerDisplayMaxLength
            || !name.All(letter => Regex.IsMatch(letter.ToString(), settings.PlayerDisplayAllowedCharacters)))
            throw new Refusal(ErrorReason.PlayerDisplay_ProfanityFilter, $"\"{name}\" can't be a name");
        if (ContainsRefused(name, game.Rules))
            throw new Refusal(ErrorReason.PlayerDisplay_ProfanityFilter, $"\"{name}\" is refused");
        if (game.FindByName(name) is { } other && other != player) throw new Refusal(ErrorReason.PlayerDisplay_AlreadyTaken, $"\"{name}\" is taken");
    }

    /// <summary>
    /// Characters that can't be seen, with which a name could look like another one. Joiners and variation selectors are part of emoji and of some
    /// scripts, but Latin, Greek, Cyrillic, Japanese and Korean letters never need them, nor do digits (except in keycaps), punctuation and spaces.
    /// </summary>
    [GeneratedRegex("""
        [\p{Cc}\p{Cf}\p{Zl}\p{Zp}\u115F\u1160\u2800\u3164\uFFA0-[\u200C\u200D]]
        | (?: ^ | [\0-\u058F\u10A0-\u16FF\u1D00-\u203B\u3040-\u30FF\uAC00-\uD7FF-[©®]] ) (?! \uFE0F\u20E3 )
            (?: [\u034F\u17B4\u17B5\u180B-\u180F\u200C\u200D\uFE00-\uFE0F] | \uDB40 )
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Invisible();
}
