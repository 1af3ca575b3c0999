namespace QV.Server;

/// <summary>A bot says something in the chat of a match, which is the owner.</summary>
public sealed class SayInGuildWar : Act
{
    private const int Fastest = 5, Slowest = 25, MostComments = 12;

    public override string Kind => "warSay";

    /// <summary>Lets a bot of either guild answer a player's message, unless one is already about to.</summary>
    internal static void PlanReply(SharedGuildWar match, string id, string message, GameState game)
    {
        var bots = match.Sides.SelectMany(static side => side.Players).Select(static player => player.SocialBasicInfo.GamerId).Where(game.IsBot).ToList();
        if (bots.Count == 0 || game.IsPlanned<SayInGuildWar>(id) || game.PickReply(message) is not { } text) return;
        game.Plan(id, new("warSay", game.UnixSeconds + game.Random.Next(Fastest, Slowest)) { Actor = game.Pick(bots), Text = text });
    }

    /// <summary>Lets a bot comment on its attack, but not on every one.</summary>
    /// <param name="occasion">One of <see cref="BotLines"/>.</param>
    internal static void PlanComment(SharedGuildWar match, string id, string bot, string occasion, string defender, GameState game)
    {
        if (game.IsPlanned<SayInGuildWar>(id) || game.Random.Next(2) == 0 || match.Chat.Count(static line => line.Text is not null) >= MostComments) return;
        var text = game.PickLine(occasion);
        // Nobody repeats what the chat still shows.
        if (match.Chat.Exists(line => line.Text?.Key == text.Key)) return;
        game.Plan(id, new("warSay", game.UnixSeconds + game.Random.Next(Fastest, Slowest)) { Actor = bot, Text = text, Values = [defender] });
    }

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { } match || plan is not { Actor: { } bot, Text: { } text } || game.FindCard(bot) is not { } card)
            return;
        GuildChat.Write(match.Chat, new(Config.DateTimeUTC.FromDateTime(DateTime.UnixEpoch.AddSeconds(plan.Due)), card,
            Guid.NewGuid().ToString()) { Text = text, Values = [.. plan.Values ?? []] }, game);
    }
}
