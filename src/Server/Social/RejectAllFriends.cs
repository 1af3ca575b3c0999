using QV.Protocol;

namespace QV.Server;

public sealed class RejectAllFriends : Handler<RejectAllFriendsRequest, RejectAllFriendsResponse>
{
    public override RejectAllFriendsResponse Answer(RejectAllFriendsRequest ask, Player player)
    {
        player.FriendRequests.Clear();
        return new();
    }
}
