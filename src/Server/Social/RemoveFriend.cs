using QV.Protocol;

namespace QV.Server;

public sealed class RemoveFriend : Handler<RemoveFriendRequest, RemoveFriendResponse>
{
    public override RemoveFriendResponse Handle(RemoveFriendRequest request, Player player)
    {
        player.Friends.Remove(request.GamerId);
        player.Game.Find(request.GamerId)?.Friends.Remove(player.Id);
        return new();
    }
}
