using QV.Protocol;

namespace QV.Server;

public sealed class RejectFriend : Handler<RejectFriendRequest, RejectFriendResponse>
{
    public override RejectFriendResponse Answer(RejectFriendRequest ask, Player player)
    {
        player.DropRequest(ask.GamerId);
        return new();
    }
}
