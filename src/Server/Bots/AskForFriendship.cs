namespace QV.Server;

/// <summary>A bot of the guild wants to be the player's friend.</summary>
public sealed class AskForFriendship : Act
{
    private const int Hour = 60 * 60, MaxRequests = 3;

    public override string Kind => "friendRequest";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.Find(owner) is not { } player) return;
        var asks = player.HasRoom() && player.FriendRequests.Count < MaxRequests
            ? player.FindGuild()?.FindSpeakers(game, int.MaxValue).Find(id => !player.Friends.ContainsKey(id) && !player.HasRequestFrom(id)) : null;
        if (asks is not null)
        {
            game.Touch(asks, game.Now);
            player.FriendRequests.Add(new(game.FindCard(asks)!, game.Time));
        }
        game.Plan<AskForFriendship>(owner, asks is null ? 2 * Hour : 48 * Hour, asks is null ? 4 * Hour : 96 * Hour);
    }
}
