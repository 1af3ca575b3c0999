using QV.Protocol;

namespace QV.Server;

/// <summary>Whatever others and the time have done to the player comes behind the answer, as behind any other.</summary>
public sealed class PollSocialData : Handler<PollSocialDataRequest, PollSocialDataResponse>
{
    public override PollSocialDataResponse Answer(PollSocialDataRequest ask, Player player)
    {
        player.LetBotsAnswer();
        player.LookAtFriends();
        player.UpdateCard();
        player.RestMessages();
        return new();
    }
}
