using QV.Config;

namespace QV;

/// <summary>A region of a world that shows one region at a time. There, regions are called quests.</summary>
public sealed class CampaignMapSceneModel : SceneModel
{
    /// <summary>The mission to focus, or the one that was just unlocked.</summary>
    public string MissionId { get; set; } = "";

    public string RegionId { get; set; } = "";

    /// <summary>The player's furthest mission as the screen last saw it; empty for none.</summary>
    public string HighestCompletedMissionId { get; set; } = "";

    /// <summary>Whether the player has reached another region since then.</summary>
    public bool ShowQuestRevealAnimation { get; set; }

    /// <summary>Whether to animate the unlocking of a mission.</summary>
    public bool ShowMissionRevealAnimation { get; set; }

    /// <summary>A negative position scrolls to the mission.</summary>
    public CampaignMapSceneModel() => VerticalNormalizedPosition = -1;

    public override Scene Scene => Scene.CampaignMap;
    public override string Title => Data.Regions.GetValueOrDefault(RegionId)?.World?.Display.ToString() ?? "";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => "CAMPAIGN_MAP";
    public override string AnalyticsDetails => $"{MissionId}_{RegionId}";
    public override bool IsOver => CampaignProgress.HasEnded(RegionId);

    private static Data Data => ConfigManager.Data;

    public static bool IsCampaignMapWorld(World world) => world.MapType == WorldMapType.CampaignMap;

    /// <param name="worldId">Empty for the campaign.</param>
    public static CampaignMapSceneModel ModelByWorldId(string worldId)
    {
        var (region, mission, furthest) = CampaignProgress.WhereToGoOn(worldId == "" ? Data.Settings.CampaignWorldId : worldId);
        return new() { RegionId = region, MissionId = mission, HighestCompletedMissionId = furthest };
    }

    public static CampaignMapSceneModel ModelByQuestId(string questId)
    {
        if (!Data.Regions.TryGetValue(questId, out var region) || Data.RegionMissionIdsLookup[questId].MissionIds is not [var first, ..] missions)
            return ModelByWorldId("");
        var furthest = CampaignProgress.FurthestIn(region.WorldId)?.MissionId ?? "";
        // This map can't show missions of other regions.
        return new() { RegionId = questId, MissionId = missions.Contains(furthest) ? furthest : first, HighestCompletedMissionId = furthest };
    }

    public static CampaignMapSceneModel ModelByMissionId(string missionId) => Data.Missions.GetValueOrDefault(missionId) is not { Region: { } region } mission
        ? ModelByWorldId("")
        : new()
        {
            RegionId = region.RegionId, MissionId = mission.MissionId,
            HighestCompletedMissionId = CampaignProgress.FurthestIn(region.WorldId)?.MissionId ?? ""
        };
}
