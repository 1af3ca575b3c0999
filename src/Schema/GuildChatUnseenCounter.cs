using QV.Profile;

namespace QV;

/// <summary>Counts the guild messages since the player last opened the chat.</summary>
public sealed class GuildChatUnseenCounter(Player owner)
{
    private bool _isInitialized;
    private int _unseenCount;

    public int Count
    {
        get
        {
            // The server reports whether messages arrived while the game was closed.
            if (!_isInitialized && owner.GuildBadgingWhileOffline is { } badging)
                (_isInitialized, _unseenCount) = (true, badging.GuildChatMessageWhileOffline ? 1 : 0);
            return _unseenCount;
        }
        set
        {
            if (_isInitialized) _unseenCount = value;
        }
    }

    /// <summary>The player's own messages count as read.</summary>
    public void UpdateWithIncrementalCount(List<GuildChatMessage> messages)
    {
        _isInitialized = true;
        _unseenCount += messages.Count(message => message.Member is { } member && member.GamerId != owner.BasicInfo?.GamerId);
    }

    /// <summary>Compares a full list of messages with the previous one.</summary>
    public void UpdateWithMessages(List<GuildChatMessage> previous, List<GuildChatMessage> current)
    {
        if (_isInitialized) _unseenCount = new GuildChatList(previous).UpdateMessages(current).Count;
    }
}
