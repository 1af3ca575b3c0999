using QV.Server;

namespace QV.Content;

/// <summary>
/// Finds missing texts of bots and letters that the server needs. Without them, requests would fail, and bots would try again with each sign-in.
/// </summary>
internal static class TalkCheck
{
    /// <summary>The letters that the server sends by itself.</summary>
    private static readonly string[] Letters =
    [
        "friend-declined", "guild-accepted", "guild-accepted-note", "guild-dismissal", "guild-gift", "guild-invitation-accepted-note",
        "guild-invitation-declined-note", "guild-kicked", "guild-kicked-note", "guild-refused", "guild-refused-note", "raid-rewards",
    ];

    public static IEnumerable<string> Check(Rules rules)
    {
        foreach (var id in Letters)
            if (!rules.Letters.ContainsKey(id)) yield return $"Rules.Letters: the server needs \"{id}\"";
        var lines = rules.Talk.Lines;
        foreach (var occasion in typeof(BotLines).GetFields().Select(static field => (string)field.GetRawConstantValue()!))
            if (lines.GetValueOrDefault(occasion) is not { Count: > 0 }) yield return $"Rules.Talk.Lines: bots need a line for \"{occasion}\"";
        if (lines.GetValueOrDefault(BotLines.Taunt)?.Count > lines.GetValueOrDefault(BotLines.TauntAnswer)?.Count)
            yield return "Rules.Talk.Lines: each taunt needs an answer";
    }
}
