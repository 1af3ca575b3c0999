namespace QV;

/// <summary>What waits for the player in his inbox.</summary>
public static class MessageCenterController
{
    public static int GetClaimableCount() =>
        ProfileManager.Player is { } player ? (player.InboxMessages?.Count ?? 0) + (player.InboxGuildInvites?.Count ?? 0) : 0;
}
