namespace QV.Server;

/// <summary>A bot says something in the chat of a match, which is the owner.</summary>
public sealed class SayInGuildWar : Act
{
    private const int Fastest = 5, Slowest = 25;

    public override string Kind => "warSay";

    /// <summary>Lets a bot of either guild answer a player's message, unless one is already about to.</summary>
    internal static void PlanReply(SharedGuildWar match, string id, string message, GameState game)
    {
        var bots = match.Sides.SelectMany(static side => side.Players).Select(static player => player.SocialBasicInfo.GamerId).Where(game.IsBot).ToList();
        if (bots.Count == 0 || game.IsPlanned<SayInGuildWar>(id) || game.PickReply(message) is not { } text) return;
        game.Plan(id, new("warSay", game.UnixSeconds + game.Random.Next(Fastest, Slowest)) { Actor = game.Pick(bots), Text = text });
    }

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.FindShared<SharedGuildWar>(owner) is not { } match || plan is not { Actor: { } bot, Text: { } text } || game.FindCard(bot) is not { } card) return;
        GuildChat.Write(match.Chat, new(Config.DateTimeUTC.FromDateTime(DateTime.UnixEpoch.AddSeconds(plan.Due)), card, Guid.NewGuid().ToString()) { Text = text }, game);
    }
}
