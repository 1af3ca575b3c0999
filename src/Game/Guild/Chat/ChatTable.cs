using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lays out the messages of a chat.</summary>
public static class ChatTable
{
    public const float TopMargin = 12;

    /// <summary>Few messages stand at the bottom, beside the input.</summary>
    public static void ReloadMessages(this TableRect table)
    {
        table.TopMargin = TopMargin;
        table.ReloadData();
        if (table.NeededHeight >= table.Rect.Height) return;
        table.TopMargin += table.Rect.Height - table.NeededHeight;
        table.ReloadData();
    }

    /// <summary>Plays a sound for messages that others have written while the chat is open.</summary>
    public static void Announce(IEnumerable<GuildChatMessage> news)
    {
        var own = ProfileManager.Player?.BasicInfo?.GamerId;
        if (news.Any(message => !GuildChatMessageView.IsFromSystem(message) && message.Member?.GamerId != own))
            AudioManager.Instance.PlayInterface(InterfaceSound.Message);
    }
}
