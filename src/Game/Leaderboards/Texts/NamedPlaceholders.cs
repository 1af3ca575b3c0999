namespace QV;

/// <summary>Texts of scenes name their values: "{posRange}".</summary>
internal static class NamedPlaceholders
{
    /// <summary>Replaces the names by their place in the list. Formats behind them stay: "{score:N0}" becomes "{0:N0}".</summary>
    public static string Number(string text, params ReadOnlySpan<string> names)
    {
        for (var i = 0; i < names.Length; i++)
        {
            text = text.Replace($"{{{names[i]}}}", $"{{{i}}}", StringComparison.Ordinal);
            text = text.Replace($"{{{names[i]}:", $"{{{i}:", StringComparison.Ordinal);
        }
        return text;
    }
}
