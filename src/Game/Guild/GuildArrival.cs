using System.Collections;

namespace QV;

/// <summary>Leads new members to the guild's chat.</summary>
public static class GuildArrival
{
    public const string Joined = "guild-welcome-popup", Founded = "guild-create-popup";

    /// <summary>Shows a message, and opens the chat when the player has closed it. No-op while the message is open.</summary>
    public static void Welcome(string popupMessageId)
    {
        // A screen that is being left and the next one can both notice that a guild has accepted the player.
        if (ModalManager.Instance.ModalStack.Exists(open => open.Model is PopupMessageModalModel message && message.PopupMessageId == popupMessageId)) return;
        AudioManager.Instance.PlayInterface(InterfaceSound.Reward);
        ModalManager.Instance.StartRoutine(ShowAndOpenChat(popupMessageId));
    }

    private static IEnumerator ShowAndOpenChat(string popupMessageId)
    {
        if (PopupMessageModalModel.Open(popupMessageId) is { } message) yield return ModalManager.Instance.PushModal(message);
        ChromeManager.Instance.Chrome.TabBar.GoToGuildRoot();
    }
}
