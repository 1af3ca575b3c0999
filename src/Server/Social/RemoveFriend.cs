using QV.Protocol;

namespace QV.Server;

public sealed class RemoveFriend : Handler<RemoveFriendRequest, RemoveFriendResponse>
{
    public override RemoveFriendResponse Answer(RemoveFriendRequest ask, Player player)
    {
        player.Friends.Remove(ask.GamerId);
        player.Realm.Find(ask.GamerId)?.Friends.Remove(player.Id);
        return new();
    }
}
