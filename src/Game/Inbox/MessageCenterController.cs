namespace QV;

/// <summary>Counts the unread items in the player's inbox.</summary>
public static class MessageCenterController
{
    public static int GetClaimableCount() =>
        ProfileManager.Player is { } player ? (player.InboxMessages?.Count ?? 0) + (player.InboxGuildInvites?.Count ?? 0) : 0;
}
