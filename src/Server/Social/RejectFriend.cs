using QV.Protocol;

namespace QV.Server;

public sealed class RejectFriend : Handler<RejectFriendRequest, RejectFriendResponse>
{
    public override RejectFriendResponse Handle(RejectFriendRequest request, Player player)
    {
        player.RemoveRequest(request.GamerId);
        return new();
    }
}
