using System.Collections;
using QV.Config;

namespace QV;

/// <summary>The bar that all screens of the team share.</summary>
public sealed class TeamSections
{
    private static readonly LocalizedString CHROME_MANAGER_TEAMS = LocalizedString.Create("CHROME_MANAGER_TEAMS", "TEAMS");
    private static readonly LocalizedString CHROME_MANAGER_SKINS = LocalizedString.Create("CHROME_MANAGER_SKINS", "SKINS");
    private static readonly LocalizedString CHROME_MANAGER_GEAR = LocalizedString.Create("CHROME_MANAGER_GEAR", "GEAR");
    private static readonly LocalizedString CHROME_MANAGER_HERO_BOOK = LocalizedString.Create("CHROME_MANAGER_HERO_BOOK", "CODEX");
    private static readonly LocalizedString CHROME_MANAGER_INVENTORY = LocalizedString.Create("CHROME_MANAGER_INVENTORY", "INVENTORY");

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

    /// <summary>Marks the new items of a section as seen when the player leaves it.</summary>
    internal IEnumerator SetUp(ChromeManager chrome, string context, TeamSegmentedBar focusedTab)
    {
        var player = ProfileManager.Player;
        var shown = TeamSegmentedBarButtons.Where(button => button.Section != TeamSegmentedBar.Skins || player.ClearsSkinConditions).ToList();
        var bar = chrome.NavigationBarForLayout(NavigationBarLayout.SegmentedBar, context);
        var sections = bar.SegmentedBar;
        sections.ButtonCount = shown.Count;
        sections.SelectedIndex = shown.FindIndex(button => button.Section == focusedTab);

        yield return CardUtil.WaitForSeenItems();
        if (_previousButton != focusedTab) yield return ClearBadge(_previousButton);
        _previousButton = focusedTab;
        Badge(TeamSegmentedBar.Skins, player.NewSkinsCount);
        Badge(TeamSegmentedBar.Team, player.NewHeroesCount);

        foreach (var (button, section) in sections.Buttons.Zip(shown))
            button.DarkenButton.Setup(_ => SceneManager.Instance.PushSceneOrScrollToTop(section.Model()));
        sections.SetButtonText(shown.Select(button => button.Label.ToString()));
        bar.FillWithSections();

        void Badge(TeamSegmentedBar section, int count) => sections.SetButtonBadge(shown.FindIndex(button => button.Section == section), count > 0, count);
    }

    private static IEnumerator ClearBadge(TeamSegmentedBar section) => section switch
    {
        TeamSegmentedBar.Team => CardUtil.PerformClearNewItems(LootItemType.Hero, ProfileManager.Player?.NewHeroes),
        TeamSegmentedBar.Skins => CardUtil.PerformClearNewItems(LootItemType.Skin, ProfileManager.Player?.NewSkins),
        _ => RoutineUtil.Nothing(),
    };
}
