using System.Text.RegularExpressions;
using QV.Config;
using QV.Server;

namespace QV.Content;

/// <summary>Finds regular expressions that can't be used.</summary>
internal static class PatternCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        (string Place, string Pattern, RegexOptions Options)[] patterns =
        [
            ("Settings.PlayerDisplayAllowedCharacters", data.Settings.PlayerDisplayAllowedCharacters, RegexOptions.None),
            .. (data.DeepLinkWhitelist ?? []).Select(static (entry, i) => ($"DeepLinkWhitelist[{i}].Regex", entry.Regex, RegexOptions.None)),
            .. (data.QualitySettingsAndroid ?? []).Select(static (entry, i) =>
                ($"QualitySettingsAndroid[{i}].MatchExpression", entry.MatchExpression, RegexOptions.None)),
            // They can't look ahead or back, since the server matches them with whatever players write.
            .. rules.Talk.Replies.Select(static (reply, i) => ($"Rules.Talk.Replies[{i}].Pattern", reply.Pattern, RegexOptions.NonBacktracking)),
        ];
        foreach (var (place, pattern, options) in patterns)
            if (FindProblem(pattern, options) is { } problem) yield return $"{place}: {problem}";
    }

    private static string? FindProblem(string pattern, RegexOptions options)
    {
        try
        {
            _ = new Regex(pattern, options);
            return null;
        }
        catch (Exception error) when (error is ArgumentException or NotSupportedException) { return error.Message; }
    }
}
