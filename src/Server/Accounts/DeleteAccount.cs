using QV.Protocol;

namespace QV.Server;

/// <summary>Deletes the player and all its data. The next sign-in on the device creates a new player.</summary>
public sealed class DeleteAccount : Handler<DeleteAccountRequest, DeleteAccountResponse>
{
    public override DeleteAccountResponse Handle(DeleteAccountRequest request, Player player)
    {
        foreach (var friend in player.Friends.Keys.Select(player.Game.Find).OfType<Player>()) friend.Friends.Remove(player.Id);
        player.Game.Delete(player);
        return new();
    }
}
