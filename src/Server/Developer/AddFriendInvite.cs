using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets a bot ask for the player's friendship.</summary>
public sealed class AddFriendInvite : Handler<AddFriendInviteRequest, AddFriendInviteResponse>
{
    public override AddFriendInviteResponse Handle(AddFriendInviteRequest request, Player player)
    {
        var game = player.Game;
        var strangers = game.Rules.Bots.Select(static bot => bot.BasicInfo!.GamerId)
            .Where(id => !player.Friends.ContainsKey(id) && !player.HasRequestFrom(id)).ToList();
        if (strangers.Count == 0) throw new Refusal("everybody has asked already");
        player.FriendRequests.Add(new(game.FindCard(game.Pick(strangers))!, game.Time));
        return new();
    }
}
