using QV.Config;

namespace QV;

/// <summary>A region of a world that turns its regions like pages. What it shows is called a quest there.</summary>
public sealed class CampaignMapSceneModel : SceneModel
{
    /// <summary>The mission to look at, or the one that has just been unlocked.</summary>
    public string MissionId { get; set; } = "";

    public string RegionId { get; set; } = "";

    /// <summary>The player's furthest mission as the screen last saw it; empty for none.</summary>
    public string HighestCompletedMissionId { get; set; } = "";

    /// <summary>Whether the player has got to another region since.</summary>
    public bool ShowQuestRevealAnimation { get; set; }

    /// <summary>Whether a mission waits to be unlocked before his eyes.</summary>
    public bool ShowMissionRevealAnimation { get; set; }

    /// <summary>Without a position of its own it looks for the mission.</summary>
    public CampaignMapSceneModel() => VerticalNormalizedPosition = -1;

    public override Scene Scene => Scene.CampaignMap;
    public override string Title => Data.Regions.GetValueOrDefault(RegionId)?.World?.Display.ToString() ?? "";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => "CAMPAIGN_MAP";
    public override string AnalyticsDetails => $"{MissionId}_{RegionId}";

    private static Data Data => ConfigManager.Data;

    public static bool IsCampaignMapWorld(World world) => world.MapType == WorldMapType.CampaignMap;

    /// <param name="worldId">The empty text for the campaign.</param>
    public static CampaignMapSceneModel ModelByWorldId(string worldId)
    {
        var (region, mission, furthest) = CampaignProgress.WhereToGoOn(worldId == "" ? Data.Settings.CampaignWorldId : worldId);
        return new() { RegionId = region, MissionId = mission, HighestCompletedMissionId = furthest };
    }

    public static CampaignMapSceneModel ModelByQuestId(string questId)
    {
        if (!Data.Regions.TryGetValue(questId, out var region) || Data.RegionMissionIdsLookup[questId].MissionIds is not [var first, ..] missions) return ModelByWorldId("");
        var furthest = CampaignProgress.FurthestIn(region.WorldId)?.MissionId ?? "";
        // A mission of another region could not be looked at here.
        return new() { RegionId = questId, MissionId = missions.Contains(furthest) ? furthest : first, HighestCompletedMissionId = furthest };
    }

    public static CampaignMapSceneModel ModelByMissionId(string missionId) => Data.Missions.GetValueOrDefault(missionId) is not { Region: { } region } mission
        ? ModelByWorldId("")
        : new() { RegionId = region.RegionId, MissionId = mission.MissionId, HighestCompletedMissionId = CampaignProgress.FurthestIn(region.WorldId)?.MissionId ?? "" };
}
