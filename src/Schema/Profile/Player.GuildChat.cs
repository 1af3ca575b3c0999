namespace QV.Profile;

public partial class Player
{
    private List<GuildChatMessage>? _allGuildChatMessages;
    private GuildChatUnseenCounter? _guildChatUnseen;

    /// <summary>Sorted by time, the oldest first. Limited to the number of messages that are shown.</summary>
    public List<GuildChatMessage> AllGuildChatMessages => _allGuildChatMessages ?? [];

    public GuildChatUnseenCounter GuildChatUnseen => _guildChatUnseen ??= new(this);

    /// <summary>The time of the last change. Screens compare it with their last refresh.</summary>
    public float GuildChatLastUpdateRealTimeSeconds { get; private set; }

    public bool ShouldShowGuildBadge() => InGuild && (GuildChatUnseen.Count >= 1 || GuildInfo!.ShowPendingJoinRequests);

    /// <summary>Replaces the chat if the update contains all messages, otherwise adds the new ones. Removes the messages from the update.</summary>
    public void UpdateGuildChatMessages(Player newPlayer)
    {
        (GuildChatMessages, GuildChatMessagesIncremental) = (null, null);
        var (whole, news) = (newPlayer.GuildChatMessages, newPlayer.GuildChatMessagesIncremental);
        if (whole is null && news is null) return;

        var previous = _allGuildChatMessages;
        if (whole is not null) _allGuildChatMessages = whole;
        if (news is not null)
        {
            (_allGuildChatMessages ??= []).AddRange(news);
            GuildChatUnseen.UpdateWithIncrementalCount(news);
        }
        else if (previous is not null) GuildChatUnseen.UpdateWithMessages(previous, whole!);
        GuildChatLastUpdateRealTimeSeconds = (float)Context.RealTime;

        var tooMany = _allGuildChatMessages!.Count - Data.GuildSettings.MaxChatDisplayHistory;
        if (tooMany > 0) _allGuildChatMessages.RemoveRange(0, tooMany);
    }
}
