using QV.Config;
using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>Finds missing letters, and gaps in bots and their talk, with which sign-ins and polls would fail.</summary>
internal static class RulesCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules) => [.. Letters(rules), .. Talk(data, rules.Talk), .. Bots(rules)];

    private static IEnumerable<string> Letters(Rules rules) =>
        from id in Constants(typeof(LetterIds))
        where !rules.Letters.ContainsKey(id)
        select $"Rules.Letters: the server needs \"{id}\"";

    private static IEnumerable<string> Talk(Data data, Talk talk)
    {
        foreach (var occasion in Constants(typeof(BotLines)).Concat(data.GuildWarActivities.Count > 0 ? Constants(typeof(GuildWarLines)) : []))
            if (talk.Lines.GetValueOrDefault(occasion) is not { Count: > 0 }) yield return $"Rules.Talk.Lines: bots need a line for \"{occasion}\"";
        if (talk.Lines.GetValueOrDefault(GuildWarLines.Taunt)?.Count > talk.Lines.GetValueOrDefault(GuildWarLines.TauntAnswer)?.Count)
            yield return "Rules.Talk.Lines: each taunt needs an answer";
        foreach (var (index, conversation) in talk.Conversations.Index())
            if (conversation.Lines.Count == 0 || conversation.Lines.Exists(static line => line.Speaker < 0))
                yield return $"Rules.Talk.Conversations[{index}]: it needs lines, and their speakers count from 0";
        foreach (var (index, reply) in talk.Replies.Index())
            if (reply.Texts.Count == 0) yield return $"Rules.Talk.Replies[{index}]: it needs texts";
        foreach (var (bot, lines) in talk.Voices)
            if (lines.Count == 0) yield return $"Rules.Talk.Voices[{bot}]: it needs lines";
    }

    private static IEnumerable<string> Bots(Rules rules)
    {
        foreach (var (index, bot) in rules.Bots.Index())
            if (bot is not { BasicInfo: not null, Stats: not null, Heroes.Count: > 0 })
                yield return $"Rules.Bots[{index}]: a bot needs basic info, stats and heroes";
        var cards = rules.Bots.Select(static bot => bot.BasicInfo).OfType<BasicInfo>().ToList();
        foreach (var same in cards.GroupBy(static bot => bot.Display, StringComparer.OrdinalIgnoreCase).Where(static same => same.Count() > 1))
            yield return $"Rules.Bots: {string.Join(" and ", same.Select(static bot => bot.GamerId))} have the same name";
        foreach (var (index, guild) in rules.Guilds.Index())
            foreach (var id in guild.Members.Keys.Except(cards.Select(static bot => bot.GamerId)))
                yield return $"Rules.Guilds[{index}]: there is no bot \"{id}\"";
        if (rules.FirstNames.Count == 0 || rules.LastNames.Count == 0) yield return "Rules: new players need first and last names";
        if (rules.WalkOns.First.Count == 0 || rules.WalkOns.Last.Count == 0)
            yield return "Rules.WalkOns: the players on leaderboards need first and last names";
    }

    private static IEnumerable<string> Constants(Type names) => names.GetFields().Select(static field => (string)field.GetRawConstantValue()!);
}
