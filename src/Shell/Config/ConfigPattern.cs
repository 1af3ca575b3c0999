using System.Text.RegularExpressions;
using Vantorial.Engine;

namespace QV;

/// <summary>Matches texts with the regular expressions of the configuration.</summary>
public static class ConfigPattern
{
    /// <summary>The longest time for one match, since some patterns and texts are expensive.</summary>
    private static readonly TimeSpan MatchTime = TimeSpan.FromSeconds(0.5);

    /// <summary>Whether a pattern matches anywhere in a text. One that is invalid or takes too long matches nothing.</summary>
    public static bool Matches(string pattern, string text, RegexOptions options = RegexOptions.None)
    {
        try { return Regex.IsMatch(text, pattern, options, MatchTime); }
        catch (Exception error) when (error is ArgumentException or RegexMatchTimeoutException)
        {
            World.Current.Log.Warning($"the pattern \"{pattern}\" can't be used: {error.Message}");
            return false;
        }
    }
}
