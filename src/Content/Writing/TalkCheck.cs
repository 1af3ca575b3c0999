using QV.Config;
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

    /// <summary>Only releases with guild wars need these lines.</summary>
    private static readonly string[] WarLines =
    [
        BotLines.WarWon, BotLines.WarLost, BotLines.AttackFailed, BotLines.HeroFell, BotLines.TeamFell, BotLines.WarBegins, BotLines.WarHalfTime,
        BotLines.WarLastHour, BotLines.Praise, BotLines.DefendersAttacked, BotLines.Taunt, BotLines.TauntAnswer,
    ];

    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        foreach (var id in Letters)
            if (!rules.Letters.ContainsKey(id)) yield return $"Rules.Letters: the server needs \"{id}\"";
        var lines = rules.Talk.Lines;
        foreach (var occasion in typeof(BotLines).GetFields().Select(static field => (string)field.GetRawConstantValue()!)
            .Except(data.GuildWarActivities.Count == 0 ? WarLines : []))
            if (lines.GetValueOrDefault(occasion) is not { Count: > 0 }) yield return $"Rules.Talk.Lines: bots need a line for \"{occasion}\"";
        if (lines.GetValueOrDefault(BotLines.Taunt)?.Count > lines.GetValueOrDefault(BotLines.TauntAnswer)?.Count)
            yield return "Rules.Talk.Lines: each taunt needs an answer";
    }
}
