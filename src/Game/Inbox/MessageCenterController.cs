using QV.Config;

namespace QV;

/// <summary>Counts what waits in the player's inbox.</summary>
public static class MessageCenterController
{
    public static int GetClaimableCount()
    {
        if (ProfileManager.Player is not { } player || ConfigManager.Data is not { } data) return 0;
        return (player.InboxMessages?.Count ?? 0) + (player.InboxGuildInvites?.Count ?? 0)
            + InboxCampaign.CountClaimable(data, player, BadgeType.Inbox) + (data.MessageCenterSettings?.CountNews(data, player) ?? 0);
    }
}
