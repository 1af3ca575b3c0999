using QV.Protocol;

namespace QV.Server;

/// <summary>Sends honour to the helper of a mission.</summary>
public sealed class ThankFriend : Handler<ThankFriendRequest, ThankFriendResponse>
{
    public override ThankFriendResponse Handle(ThankFriendRequest request, Player player)
    {
        player.Thank(request.MissionInstanceId);
        return new();
    }
}
