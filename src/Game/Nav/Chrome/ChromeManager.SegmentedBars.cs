using System.Collections;
using QV.Config;

namespace QV;

/// <summary>The sections of the team's and of the inbox's screens, which all of these show alike.</summary>
public sealed partial class ChromeManager
{
    private const string kNewIndicatorTextColor = "#FFFFFF";

    private static readonly LocalizedString CHROME_MANAGER_TEAMS = LocalizedString.Create("CHROME_MANAGER_TEAMS", "TEAMS");
    private static readonly LocalizedString CHROME_MANAGER_SKINS = LocalizedString.Create("CHROME_MANAGER_SKINS", "SKINS");
    private static readonly LocalizedString CHROME_MANAGER_GEAR = LocalizedString.Create("CHROME_MANAGER_GEAR", "GEAR");
    private static readonly LocalizedString CHROME_MANAGER_HERO_BOOK = LocalizedString.Create("CHROME_MANAGER_HERO_BOOK", "CODEX");
    private static readonly LocalizedString CHROME_MANAGER_INVENTORY = LocalizedString.Create("CHROME_MANAGER_INVENTORY", "INVENTORY");
    private static readonly LocalizedString CHROME_MANAGER_MESSAGES_TITLE = LocalizedString.Create("CHROME_MANAGER_MESSAGES_TITLE", "MESSAGES");
    private static readonly LocalizedString CHROME_MANAGER_FRIENDS_TITLE = LocalizedString.Create("CHROME_MANAGER_FRIENDS_TITLE", "FRIENDS");
    private static readonly LocalizedString CHROME_MANAGER_NEW_TITLE_FORMAT = LocalizedString.Create("CHROME_MANAGER_NEW_TITLE_FORMAT", "{0}\n({1} NEW)");

    /// <summary>In the order of their buttons.</summary>
    private static readonly (TeamSegmentedBar Section, LocalizedString Label, Func<SceneModel> Model)[] TeamSegmentedBarButtons =
    [
        (TeamSegmentedBar.Team, CHROME_MANAGER_TEAMS, () => new TeamManagementSceneModel()),
        (TeamSegmentedBar.Skins, CHROME_MANAGER_SKINS, () => new SkinListSceneModel { Player = ProfileManager.Player }),
        (TeamSegmentedBar.Gear, CHROME_MANAGER_GEAR, () => new GearListSceneModel()),
        (TeamSegmentedBar.HeroBook, CHROME_MANAGER_HERO_BOOK, () => new HeroBookSceneModel()),
        (TeamSegmentedBar.Inventory, CHROME_MANAGER_INVENTORY, () => new InventoryListSceneModel()),
    ];

    private TeamSegmentedBar _previousButton = TeamSegmentedBar.Team;

    public enum TeamSegmentedBar { Team, Skins, Gear, HeroBook, Inventory }

    public enum InboxSegmentedBar { Messages, Friends, Total }

    /// <summary>Leaving a section, the player has seen what was new there.</summary>
    public IEnumerator SetToTeamSegmentedBar(string context, TeamSegmentedBar focusedTab)
    {
        var player = ProfileManager.Player!;
        var shown = TeamSegmentedBarButtons.Where(button => button.Section != TeamSegmentedBar.Skins || player.ClearsSkinConditions).ToList();
        var bar = NavigationBarForLayout(NavigationBarLayout.SegmentedBar, context);
        var sections = bar.SegmentedBar;
        sections.ButtonCount = shown.Count;
        sections.SelectedIndex = shown.FindIndex(button => button.Section == focusedTab);

        if (_previousButton != focusedTab) yield return ClearBadge(_previousButton);
        _previousButton = focusedTab;
        Badge(TeamSegmentedBar.Skins, player.NewSkinsCount);
        Badge(TeamSegmentedBar.Team, player.NewHeroesCount);

        foreach (var (button, section) in sections.Buttons.Zip(shown))
            button.DarkenButton.Setup(_ => SceneManager.Instance.PushSceneOrScrollToTop(section.Model()));
        sections.SetButtonText(shown.Select(button => button.Label.ToString()));
        FillBar(bar);

        void Badge(TeamSegmentedBar section, int count) => sections.SetButtonBadge(shown.FindIndex(button => button.Section == section), count > 0, count);
    }

    /// <summary>Also whenever what it counts has changed.</summary>
    public void SetToInboxSegmentedBar(string context, InboxSegmentedBar focusedTab)
    {
        var bar = NavigationBarForLayout(NavigationBarLayout.SegmentedBar, context);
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
        FillBar(bar);
    }

    private static string Title(LocalizedString title, int count) =>
        count > 0 ? CHROME_MANAGER_NEW_TITLE_FORMAT.Format(title, count, kNewIndicatorTextColor) : title.ToString();

    private static void FillBar(NavigationBar bar)
    {
        bar.SegmentedBar.SidePadding = 0;
        bar.LeftDecoration.Object.Active = bar.RightDecoration.Object.Active = false;
    }

    private static IEnumerator ClearBadge(TeamSegmentedBar section) => section switch
    {
        TeamSegmentedBar.Team => CardUtil.PerformClearNewItems(LootItemType.Hero, ProfileManager.Player?.NewHeroes),
        TeamSegmentedBar.Skins => CardUtil.PerformClearNewItems(LootItemType.Skin, ProfileManager.Player?.NewSkins),
        _ => RoutineUtil.Nothing(),
    };
}
