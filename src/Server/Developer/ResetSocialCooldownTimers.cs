using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets all friends help again at once.</summary>
public sealed class ResetSocialCooldownTimers : Handler<ResetSocialCooldownTimersRequest, ResetSocialCooldownTimersResponse>
{
    public override ResetSocialCooldownTimersResponse Handle(ResetSocialCooldownTimersRequest request, Player player)
    {
        (player.Profile.FriendLastTakenTimes, player.Profile.FriendLastRBShareTimes) = ([], []);
        return new();
    }
}
