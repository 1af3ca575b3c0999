using QV.Config;

namespace QV;

/// <summary>A region of a world with scrolling maps. Keeps the view's state while other screens are open.</summary>
public sealed class RegionMapSceneModel : SceneModel
{
    /// <summary>The mission at which the map opens and plays its animations.</summary>
    public string MissionId { get; set; } = "";

    public string RegionId { get; set; } = "";

    /// <summary>The player's furthest mission as the screen last saw it. If the profile has another one, the player has won a mission since then.</summary>
    public string HighestCompletedMissionId { get; set; } = "";

    /// <summary>From 0 (left) to 1; negative for none.</summary>
    public float HorizontalNormalizedPosition { get; set; } = -1;

    /// <summary>Whether the map stays open when its last mission is won, instead of being replaced by that of the next region.</summary>
    public bool DisableRegionAutoProgress { get; set; }

    /// <summary>Whether to restore the saved scroll positions.</summary>
    public bool UseNormalizedPositions { get; set; }

    /// <summary>The mission whose popover was open, to restore it.</summary>
    public string? LastPopoverMissionId { get; set; }

    public RegionMapSceneModel() => VerticalNormalizedPosition = -1;

    public override Scene Scene => Scene.RegionMap;
    public override string Title => Data.Regions.GetValueOrDefault(RegionId)?.World?.Display.ToString() ?? "";
    public override TabBar.TabBarButton Tab => TabBar.TabBarButton.Play;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar | ChromeLayout.TabButtonsBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndCurrencies;
    public override string NavigationBarContext => $"REGION_MAP_{RegionId}";
    public override string AnalyticsDetails => $"{MissionId}_{RegionId}";
    public override bool IsOver => CampaignProgress.HasEnded(RegionId);

    private static Data Data => ConfigManager.Data;

    /// <summary>Returns the map of a world, at the player's next mission.</summary>
    /// <param name="worldId">
    /// Empty for the world of the player's next mission. If the player's rank is too low for it, the map of activities
    /// shows what else there is to do. After the end of the story, the next star is the goal. The map of activities
    /// follows the last star, too.
    /// </param>
    /// <returns>Null if there is no such world.</returns>
    [Place("World"), Place("CampaignMap")]
    public static SceneModel? OpenWorld(string worldId)
    {
        if (worldId == "")
        {
            if (CampaignProgress.NextWorld is not null || CampaignProgress.IsMastered) return new ActivityMapModel();
            if (CampaignProgress.NextStar is { Region.World: { } place, MissionId: var mission })
                return CampaignMapSceneModel.IsCampaignMapWorld(place) ? CampaignMapSceneModel.ModelByMissionId(mission) : ModelByMissionId(mission);
            worldId = CampaignProgress.CurrentWorld;
        }
        if (Data.Worlds.GetValueOrDefault(worldId) is not { } world) return null;
        return CampaignMapSceneModel.IsCampaignMapWorld(world) ? CampaignMapSceneModel.ModelByWorldId(worldId) : ModelByWorldId(worldId);
    }

    /// <summary>Returns the map of a region, of the kind that its world uses.</summary>
    /// <returns>Null if there is no such region.</returns>
    [Place("Region")]
    public static SceneModel? OpenRegion(string regionId) =>
        Data.Regions.GetValueOrDefault(regionId) is not { World: { } world } ? null
        : CampaignMapSceneModel.IsCampaignMapWorld(world) ? CampaignMapSceneModel.ModelByQuestId(regionId)
        : ModelByRegionId(regionId);

    /// <summary>Returns the region of the player's next mission in a world.</summary>
    /// <param name="worldId">Empty for the campaign.</param>
    public static RegionMapSceneModel ModelByWorldId(string worldId)
    {
        var (region, mission, furthest) = CampaignProgress.WhereToGoOn(worldId == "" ? Data.Settings.CampaignWorldId : worldId);
        return new() { RegionId = region, MissionId = mission, HighestCompletedMissionId = furthest };
    }

    /// <summary>Returns a region, with its next mission.</summary>
    public static RegionMapSceneModel ModelByRegionId(string regionId)
    {
        if (!Data.Regions.TryGetValue(regionId, out var region) || Data.RegionMissionIdsLookup[regionId].MissionIds is not [var first, ..] missions)
            return ModelByWorldId("");
        var model = new RegionMapSceneModel { RegionId = regionId, MissionId = first };
        if (CampaignProgress.FurthestIn(region.WorldId) is not { } furthest) return model;
        model.HighestCompletedMissionId = furthest.MissionId;
        var at = missions.IndexOf(furthest.MissionId);
        if (at >= 0) model.MissionId = missions[Math.Min(at + 1, missions.Count - 1)];
        else if (region.LastMission!.PlayerClearedMission()) model.MissionId = missions[^1];
        return model;
    }

    public static RegionMapSceneModel ModelByMissionId(string missionId) => Data.Missions.GetValueOrDefault(missionId) is not { Region: { } region } mission
        ? ModelByWorldId("")
        : new()
        {
            RegionId = region.RegionId, MissionId = mission.MissionId,
            HighestCompletedMissionId = CampaignProgress.FurthestIn(region.WorldId)?.MissionId ?? ""
        };
}
