using static QV.TabBar;

namespace QV;

/// <summary>Which tab a screen belongs to.</summary>
public sealed partial class ChromeManager
{
    private static readonly Dictionary<Scene, TabBarButton> ButtonConfigs = new()
    {
        [Scene.MainMenu] = TabBarButton.Home,
        [Scene.TeamManagement] = TabBarButton.Team,
        [Scene.SkinList] = TabBarButton.Team,
        [Scene.GearList] = TabBarButton.Team,
        [Scene.HeroBook] = TabBarButton.Team,
        [Scene.InventoryList] = TabBarButton.Team,
        [Scene.ActivityMap] = TabBarButton.Play,
        [Scene.CampaignMap] = TabBarButton.Play,
        [Scene.RegionMap] = TabBarButton.Play,
        [Scene.HelperSelection] = TabBarButton.Play,
        [Scene.BattlePreparation] = TabBarButton.Play,
        [Scene.DungeonQuest] = TabBarButton.Play,
        [Scene.RaidBossList] = TabBarButton.Play,
        [Scene.RaidBossDetails] = TabBarButton.Play,
        [Scene.RaidBossRewards] = TabBarButton.Play,
        [Scene.GuildWarOverview] = TabBarButton.Play,
        [Scene.GuildLanding] = TabBarButton.Guild,
        [Scene.GuildSearch] = TabBarButton.Guild,
        [Scene.GuildCreateEdit] = TabBarButton.Guild,
        [Scene.GuildChat] = TabBarButton.Guild,
        [Scene.MessageCenter] = TabBarButton.Inbox,
        [Scene.FriendManagement] = TabBarButton.Inbox,
    };

    /// <summary>Screens that are at home on every tab.</summary>
    private static readonly HashSet<Scene> AnyButtonScenes = [Scene.DownloadableScene];

    /// <summary>What a tab does not remember when it is left.</summary>
    public void RemoveNonTabBarScenes(List<SceneRecord> stack) =>
        stack.RemoveAll(record => !ButtonConfigs.ContainsKey(record.Model.Scene) && !AnyButtonScenes.Contains(record.Model.Scene));

    /// <summary>With every screen: selects the tab of the topmost one that has a tab, and brings up to date what lies on them.</summary>
    public void UpdateTabBarButtons(List<SceneRecord> stack)
    {
        if (stack.FindLast(record => ButtonConfigs.ContainsKey(record.Model.Scene)) is { } top)
            Chrome!.TabBar.SetSelectedButton(ButtonConfigs[top.Model.Scene]);
        Chrome!.StartRoutine(Chrome.LoadAndSetupMainMenuTab());
    }
}
