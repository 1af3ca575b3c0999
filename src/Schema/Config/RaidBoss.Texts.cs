using System.Text.RegularExpressions;

namespace QV.Config;

// Texts that contain members of the boss: "{display}, {maxParticipants} players".
public partial class RaidBoss
{
    private Dictionary<string, object>? _templateValues;

    public string GetFormattedDisplay() => GetFormattedString($"{Display}");

    /// <summary>
    /// Replaces each symbol with the boss's member of that name. A backslash before the name keeps the symbol. Unknown symbols stay
    /// and are logged.
    /// </summary>
    public string GetFormattedString(string formatString) =>
        formatString.Contains('{') ? SymbolInText().Replace(formatString, symbol => Fill(symbol.Groups[1].Value)) : formatString;

    private string Fill(string symbol)
    {
        _templateValues ??= TemplateDictionaryBuilder.BuildDictionary(_data!, this);
        if (_templateValues.TryGetValue(symbol.Split(':')[0], out var value)) return DebugSymbol($"{value}");
        if (symbol.StartsWith('\\')) return $"{{{symbol[1..]}}}";
        _data!.Context.Error($"Unknown format field:{symbol}");
        return $"{{{symbol}}}";
    }

    /// <summary>Highlights inserted values, for developers.</summary>
    private string DebugSymbol(string input) => _data!.Context.MarksValues ? $"<u><color=#ff00ff>{input}</color></u>" : input;

    [GeneratedRegex(@"\{([^{}]*)\}")]
    private static partial Regex SymbolInText();
}
