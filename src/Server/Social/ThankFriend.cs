using QV.Protocol;

namespace QV.Server;

/// <summary>Sends honour to the helper of a mission.</summary>
public sealed class ThankFriend : Handler<ThankFriendRequest, ThankFriendResponse>
{
    public override ThankFriendResponse Answer(ThankFriendRequest ask, Player player)
    {
        player.Thank(ask.MissionInstanceId);
        return new();
    }
}
