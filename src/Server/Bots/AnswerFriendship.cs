namespace QV.Server;

/// <summary>A bot accepts an invitation to be friends. Some are shy, and write why they don't.</summary>
public sealed class AnswerFriendship : Act
{
    public override string Kind => "friendAnswer";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        // A release may have removed the bot meanwhile.
        if (game.Find(owner) is not { } player || plan.Actor is not { } id || !game.IsBot(id) || game.Find(id) is not { } bot
            || player.Friends.ContainsKey(id)) return;
        game.Touch(id, game.Now);
        if (game.IsShy(id)) player.SendLetter(LetterIds.FriendDeclined, bot.Name, game.PickLine(BotLines.Shy));
        else if (player.HasRoom()) Friendships.Begin(player, bot);
    }
}
