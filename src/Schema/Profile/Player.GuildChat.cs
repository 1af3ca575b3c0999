namespace QV.Profile;

public partial class Player
{
    private List<GuildChatMessage>? _allGuildChatMessages;
    private GuildChatUnseenCounter? _guildChatUnseen;

    /// <summary>The oldest first; never longer than the configuration shows.</summary>
    public List<GuildChatMessage> AllGuildChatMessages => _allGuildChatMessages ?? [];

    public GuildChatUnseenCounter GuildChatUnseen => _guildChatUnseen ??= new(this);

    /// <summary>Screens compare it with the time of their last refresh.</summary>
    public float GuildChatLastUpdateRealTimeSeconds { get; private set; }

    public bool ShouldShowGuildBadge() => InGuild && (GuildChatUnseen.Count >= 1 || GuildInfo!.ShowPendingJoinRequests);

    /// <summary>A whole chat replaces the former one, single messages are added to it. The update keeps neither.</summary>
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
        GuildChatLastUpdateRealTimeSeconds = (float)Circumstances.RealTime;

        var tooMany = _allGuildChatMessages!.Count - Data.GuildSettings.MaxChatDisplayHistory;
        if (tooMany > 0) _allGuildChatMessages.RemoveRange(0, tooMany);
    }
}
