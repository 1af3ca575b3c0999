using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>A bot says something in the chat of a match, which is the owner.</summary>
public sealed class SayInGuildWar : Act
{
    private const int Fastest = 5, Slowest = 25, MostComments = 12;

    /// <summary>The target of answers to players.</summary>
    private const string Reply = "reply";

    public override string Kind => "warSay";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { } match || plan is not { Actor: { } bot, Text: { } text } || game.FindCard(bot) is not { } card)
            return;
        GuildChat.Write(match.Chat, new(Config.DateTimeUTC.FromDateTime(DateTime.UnixEpoch.AddSeconds(plan.Due)), card,
            Guid.NewGuid().ToString())
        { Text = text, Values = [.. plan.Values ?? []] }, game);
    }

    /// <summary>Lets a bot of either guild answer a player's message, unless one is already about to.</summary>
    internal static void PlanReply(SharedGuildWar match, string id, string message, GameState game)
    {
        if (game.IsPlanned<SayInGuildWar>(id, target: Reply) || PickBot(match.Sides.SelectMany(static side => side.Players), game) is not { } bot
            || game.PickReply(message) is not { } text) return;
        Plan(id, bot, text, game.UnixSeconds + Fastest, "", game, Reply);
    }

    /// <summary>Lets a bot comment on what has happened, but not every time.</summary>
    /// <param name="bot">Null for any bot of the match.</param>
    /// <param name="occasion">One of <see cref="BotLines"/>.</param>
    /// <param name="about">The player's name in the text.</param>
    /// <param name="time">When it happened, in Unix seconds. By default, it has just happened.</param>
    internal static void PlanComment(SharedGuildWar match, string id, string? bot, string occasion, string about, GameState game, long? time = null)
    {
        if (game.IsPlanned<SayInGuildWar>(id) || game.Random.Next(2) == 0 || match.Chat.Count(line => game.IsBot(line.Sender.GamerId)) >= MostComments) return;
        bot ??= PickBot(match.Sides.SelectMany(static side => side.Players), game);
        var (lines, index) = (game.Rules.Talk.Lines[occasion], game.Random.Next(game.Rules.Talk.Lines[occasion].Count));
        // Nobody repeats what the chat still shows.
        if (bot is null || match.Chat.Exists(line => line.Text?.Key == lines[index].Key)) return;
        var since = time ?? game.UnixSeconds;
        Plan(id, bot, lines[index], since + Fastest, about, game);
        if (occasion == GuildWarLines.Taunt && PickBot(match.OpponentsOf(bot).Players, game) is { } other)
            Plan(id, other, game.Rules.Talk.Lines[GuildWarLines.TauntAnswer][index], since + Slowest, about, game);
    }

    /// <summary>Lets a bot of a player's guild talk to the player.</summary>
    internal static void PlanWordTo(GuildWarPlayerInfo player, SharedGuildWar match, string id, string occasion, GameState game)
    {
        if (PickBot(match.SideOf(player.SocialBasicInfo.GamerId)!.Players, game) is { } mate)
            PlanComment(match, id, mate, occasion, player.SocialBasicInfo.Display, game);
    }

    private static string? PickBot(IEnumerable<GuildWarPlayerInfo> players, GameState game) =>
        players.Select(static player => player.SocialBasicInfo.GamerId).Where(game.IsActiveBot).ToList() is { Count: > 0 } bots ? game.Pick(bots) : null;

    private static void Plan(string id, string bot, Config.LocalizedString text, long earliest, string about, GameState game, string target = "")
    {
        var plan = game.PlanAt<SayInGuildWar>(id, earliest + game.Random.Next(Slowest - Fastest), bot, target);
        (plan.Text, plan.Values) = (text, [about]);
    }
}
