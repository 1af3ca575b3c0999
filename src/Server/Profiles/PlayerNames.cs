using System.Text.RegularExpressions;
using QV.Protocol;

namespace QV.Server;

/// <summary>Checks names: length, allowed characters, banned words, and uniqueness.</summary>
internal static class PlayerNames
{
    public static void Check(string name, Player player)
    {
        var (settings, game) = (player.Game.Config.Settings, player.Game);
        if (name.Length == 0 || name.Length > settings.PlayerDisplayMaxLength || !name.All(letter => Regex.IsMatch(letter.ToString(), settings.PlayerDisplayAllowedCharacters)))
            throw new Refusal(ErrorReason.PlayerDisplay_ProfanityFilter, $"\"{name}\" can't be a name");
        if (game.Rules.RefusedWords.Exists(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)))
            throw new Refusal(ErrorReason.PlayerDisplay_ProfanityFilter, $"\"{name}\" is refused");
        if (game.FindByName(name) is { } other && other != player) throw new Refusal(ErrorReason.PlayerDisplay_AlreadyTaken, $"\"{name}\" is taken");
    }
}
