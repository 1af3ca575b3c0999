using QV.Config;

namespace QV;

/// <summary>How far the player is in a world, for both kinds of map.</summary>
internal static class CampaignProgress
{
    private static Data Data => ConfigManager.Data;

    /// <summary>The world in which the player's story goes on: the first that is open to him and not finished.</summary>
    public static string CurrentWorld
    {
        get
        {
            var (player, campaign) = (ProfileManager.Player!, Data.Settings.CampaignWorldId);
            if (!player.IsWorldCompleted(campaign)) return campaign;
            return Data.Worlds.Values.OrderBy(static world => world.DisplayOrder).FirstOrDefault(world => !player.IsWorldCompleted(world.WorldId) && IsOpen(world, player))?.WorldId ?? campaign;
        }
    }

    /// <summary>Null if he has won nothing there.</summary>
    public static Mission? FurthestIn(string world) =>
        ProfileManager.Player!.HighestCompletedMissionIds?.GetValueOrDefault(world) is { } id ? Data.Missions.GetValueOrDefault(id) : null;

    /// <summary>The mission after the furthest one, if it can be played. Empty texts where there is nothing.</summary>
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

    /// <summary>The missions that a map shows, in the order of their places on it.</summary>
    public static List<string> MissionsOnMap(string region) =>
        [.. Data.RegionMissionIdsLookup[region].MissionIds.Where(static id => Data.Missions[id].DisplayOrder >= 0).OrderBy(static id => Data.Missions[id].DisplayOrder)];

    /// <summary>Worlds of events have stories of their own.</summary>
    private static bool IsOpen(World world, Profile.Player player) => world.DisplayOrder >= 0
        && (world.Gate2 is not { } gate || (Data.GetEventInfo(gate, unionPhases: false)?.Phase == EventPhase.NonEvent && player.GetRankUnlockInfo(gate).RankUnlock == RankUnlock.Available));
}
