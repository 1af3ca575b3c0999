using QV.Config;

namespace QV;

public sealed class DungeonQuestSceneModel(string dungeonQuestId) : SceneModel
{
    public string DungeonQuestId => dungeonQuestId;

    /// <summary>Whether to scroll to the next mission. Only the first visit does.</summary>
    public bool AutoScrollToLastUnlock { get; set; } = true;

    public DungeonQuest DungeonQuest => ConfigManager.Data.DungeonQuests[DungeonQuestId];

    public override Scene Scene => Scene.DungeonQuest;
    public override string Title => $"{DungeonQuest.Display}";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => $"DUNGEON_QUEST_{DungeonQuestId}";
    public override string AnalyticsDetails => DungeonQuestId;

    /// <summary>Whether none of the dungeon's events is active, not even its preview or recap.</summary>
    public override bool IsOver =>
        !ConfigManager.Data.DungeonQuests.TryGetValue(DungeonQuestId, out var dungeon) || new ActivityState(dungeon.Gate2).Event is null;

    /// <returns>Null if there is no such dungeon.</returns>
    [Place("DungeonQuest")]
    public static SceneModel? Open(string id) => ConfigManager.Data.DungeonQuests.ContainsKey(id) ? new DungeonQuestSceneModel(id) : null;
}
