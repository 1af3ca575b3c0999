using QV.Config;

namespace QV;

public static class InboxSectionsExtension
{
    private const string kNewIndicatorTextColor = "#FFFFFF";

    private static readonly LocalizedString CHROME_MANAGER_MESSAGES_TITLE = LocalizedString.Create("CHROME_MANAGER_MESSAGES_TITLE", "MESSAGES");
    private static readonly LocalizedString CHROME_MANAGER_FRIENDS_TITLE = LocalizedString.Create("CHROME_MANAGER_FRIENDS_TITLE", "FRIENDS");
    private static readonly LocalizedString CHROME_MANAGER_NEW_TITLE_FORMAT = LocalizedString.Create("CHROME_MANAGER_NEW_TITLE_FORMAT", "{0}\n({1} NEW)");

    extension(ChromeManager chrome)
    {
        /// <summary>
        /// Sets up the navigation bar of an inbox screen. Call it again when the counts on its badges have changed.
        /// </summary>
        public void SetToInboxSegmentedBar(string context, InboxSegmentedBar focusedTab)
        {
            var bar = chrome.NavigationBarForLayout(NavigationBarLayout.SegmentedBar, context);
            var sections = bar.SegmentedBar;
            sections.ButtonCount = (int)InboxSegmentedBar.Total;
            sections.SelectedIndex = (int)focusedTab;
            sections.SetButtonText(
            [
                Title(CHROME_MANAGER_MESSAGES_TITLE, MessageCenterController.GetClaimableCount()),
                Title(CHROME_MANAGER_FRIENDS_TITLE, ProfileManager.Player?.FriendRequests?.Count ?? 0),
            ]);
            sections.Buttons[0].DarkenButton.Setup(_ => SceneManager.Instance.PushSceneOrScrollToTop(new MessageCenterSceneModel()));
            sections.Buttons[1].DarkenButton.Setup(_ => SceneManager.Instance.PushSceneOrScrollToTop(new FriendManagementModel()));
            bar.FillWithSections();
        }
    }

    /// <summary>Writes what is new in smaller letters below the title.</summary>
    private static string Title(LocalizedString title, int count)
    {
        if (count == 0) return $"{title}";
        var text = CHROME_MANAGER_NEW_TITLE_FORMAT.Format(title, count, kNewIndicatorTextColor);
        return $"{text.Replace("\n", "\n<size=78%>", StringComparison.Ordinal)}</size>";
    }
}
