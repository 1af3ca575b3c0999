using QV.Config;

namespace QV;

/// <summary>Determines the player's progress in a world, for both kinds of map.</summary>
internal static class CampaignProgress
{
    private static Data Data => ConfigManager.Data;

    /// <summary>The first open world that the player hasn't finished.</summary>
    public static string CurrentWorld
    {
        get
        {
            var (player, campaign) = (ProfileManager.Player!, Data.Settings.CampaignWorldId);
            if (!player.IsWorldCompleted(campaign)) return campaign;
            return Data.Worlds.Values.OrderBy(static world => world.DisplayOrder).FirstOrDefault(world => !player.IsWorldCompleted(world.WorldId) && IsOpen(world, player))?.WorldId ?? campaign;
        }
    }

    /// <summary>Null if the player has won no mission there.</summary>
    public static Mission? FurthestIn(string world) =>
        ProfileManager.Player!.HighestCompletedMissionIds?.GetValueOrDefault(world) is { } id ? Data.Missions.GetValueOrDefault(id) : null;

    /// <summary>Returns the mission after the furthest one, if it can be played. Ids that don't exist are empty.</summary>
    public static (string Region, string Mission, string Furthest) WhereToGoOn(string world)
    {
        if (FurthestIn(world) is not { } furthest)
        {
            var region = Data.WorldRegionIdsLookup[world].RegionIds[0];
            return (region, Data.RegionMissionIdsLookup[region].MissionIds[0], "");
        }
        var next = furthest.NextMission is { } following && following.IsUnlocked() ? following : furthest;
        return (next.ParentId, next.MissionId, furthest.MissionId);
    }

    /// <summary>Returns the missions of a region in the order of their positions on the map.</summary>
    public static List<string> MissionsOnMap(string region) =>
        [.. Data.RegionMissionIdsLookup[region].MissionIds.Where(static id => Data.Missions[id].DisplayOrder >= 0).OrderBy(static id => Data.Missions[id].DisplayOrder)];

    /// <summary>Event worlds are not part of the story.</summary>
    private static bool IsOpen(World world, Profile.Player player) => world.DisplayOrder >= 0
        && (world.Gate2 is not { } gate || (Data.GetEventInfo(gate, unionPhases: false)?.Phase == EventPhase.NonEvent && player.GetRankUnlockInfo(gate).RankUnlock == RankUnlock.Available));
}
