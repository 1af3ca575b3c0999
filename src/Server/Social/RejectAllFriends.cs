using QV.Protocol;

namespace QV.Server;

public sealed class RejectAllFriends : Handler<RejectAllFriendsRequest, RejectAllFriendsResponse>
{
    public override RejectAllFriendsResponse Handle(RejectAllFriendsRequest request, Player player)
    {
        player.FriendRequests.Clear();
        return new();
    }
}
