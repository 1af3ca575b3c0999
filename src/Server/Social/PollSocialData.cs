using QV.Protocol;

namespace QV.Server;

/// <summary>Returns an empty response. Changes of the profile follow it, as with any response.</summary>
public sealed class PollSocialData : Handler<PollSocialDataRequest, PollSocialDataResponse>
{
    public override PollSocialDataResponse Handle(PollSocialDataRequest request, Player player)
    {
        player.MeetFirstFriends();
        player.LetBotsAct();
        player.ForgetDeletedPlayers();
        player.UpdateFriends();
        player.UpdateInvitations();
        player.UpdateRestingMessages();
        player.UpdateGuildWars();
        player.UpdateStandings();
        return new();
    }
}
