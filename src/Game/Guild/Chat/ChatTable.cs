using QV.Profile;

namespace QV;

/// <summary>Lays out the messages of a chat.</summary>
public static class ChatTable
{
    public const float TopMargin = 12;

    /// <summary>Keeps the distance from the top. Few messages stand at the bottom, beside the input.</summary>
    public static void ReloadMessages(this TableRect table)
    {
        table.TopMargin = TopMargin;
        table.ReloadData();
        if (table.NeededHeight >= table.Rect.Height) return;
        table.TopMargin += table.Rect.Height - table.NeededHeight;
        table.ReloadData();
    }

    /// <summary>Call it after the height of the table has changed, for example below a higher header. The messages above the input don't move.</summary>
    public static void KeepLowerEdge(this TableRect table, float formerHeight)
    {
        var content = table.Content;
        var below = content.Height - formerHeight - content.AnchoredPosition.Y;
        table.ReloadMessages();
        content.AnchoredPosition = content.AnchoredPosition with { Y = MathF.Max(0, content.Height - table.Rect.Height - below) };
    }

    /// <summary>Whether the ages of messages, which are in minutes, have to be written again. Server time also passes while the machine sleeps.</summary>
    public static bool HasAged(DateTime shownAt) => (ServerTimeManager.Instance.GetUTC() - shownAt).Duration() >= TimeSpan.FromMinutes(1);

    /// <summary>Lets the rows of new messages rise and fade in.</summary>
    public static void PlayArrival(this TableRect table, GuildChatList messages, IEnumerable<GuildChatMessage> news)
    {
        var all = messages.ToList();
        foreach (var message in news) table.ItemAt(0, all.IndexOf(message))?.Rise(0);
    }

    /// <summary>Plays a sound for messages that others have written while the chat is open.</summary>
    public static void Announce(IEnumerable<GuildChatMessage> news)
    {
        var own = ProfileManager.Player?.BasicInfo?.GamerId;
        if (news.Any(message => !GuildChatMessageView.IsFromSystem(message) && message.Member?.GamerId != own))
            AudioManager.Instance.PlayInterface(InterfaceSound.Message);
    }
}
