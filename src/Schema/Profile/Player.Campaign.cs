using QV.Config;

namespace QV.Profile;

/// <summary>The player's progress in the campaign. The server stores only the highest mission of each world; the rest is derived from it.</summary>
public partial class Player
{
    /// <summary>An empty string if no region was completed.</summary>
    public string GetHighestCompletedRegionId(string worldId) => HighestCompletedRegion(worldId)?.RegionId ?? "";

    public string GetHighestUnlockedRegionId(string worldId) =>
        HighestCompletedRegion(worldId) is { } done ? (done.NextRegion ?? done).RegionId : Data.WorldRegionIdsLookup[worldId].RegionIds[0];

    public string GetHighestUnlockedMissionId(string worldId)
    {
        if (GetHighestCompletedMission(worldId) is not { } mission) return FirstRegion(worldId).FirstMission!.MissionId;
        var region = mission.Region!;
        if (mission == region.LastMission) return (region.NextRegion?.FirstMission ?? mission).MissionId;
        return Data.RegionMissionIdsLookup[region.RegionId].MissionIds[mission.IndexInRegion + 1];
    }

    public int GetWorldCompletedRegionCount(string worldId) => HighestCompletedRegion(worldId)?.IndexInWorld + 1 ?? 0;

    public int GetRegionCompletedMissionCount(string regionId)
    {
        var region = Data.Regions[regionId];
        if (region.IsCompletedBy(this)) return region.GetTotalMissionCount();
        return GetHighestCompletedMission(region.WorldId) is { } mission && mission.Region == region ? mission.IndexInRegion + 1 : 0;
    }

    public int GetWorldCompletedMissionCount(string worldId)
    {
        var count = 0;
        for (var region = GetHighestCompletedMission(worldId)?.Region; region is not null; region = region.PrevRegion)
            count += GetRegionCompletedMissionCount(region.RegionId);
        return count;
    }

    public bool IsWorldCompleted(string worldId) =>
        GetWorldCompletedRegionCount(worldId) is > 0 and var done && done == Data.WorldRegionIdsLookup[worldId].RegionIds.Count;

    /// <summary>Null if the mission no longer exists.</summary>
    internal Mission? GetHighestCompletedMission(string worldId) =>
        HighestCompletedMissionIds?.GetValueOrDefault(worldId) is { } id && Data.Missions.GetValueOrDefault(id) is { Region: not null } mission
            ? mission
            : null;

    private Region FirstRegion(string worldId) => Data.Regions[Data.WorldRegionIdsLookup[worldId].RegionIds[0]];

    private Region? HighestCompletedRegion(string worldId) =>
        GetHighestCompletedMission(worldId) is not { } mission ? null : mission == mission.Region!.LastMission ? mission.Region : mission.Region.PrevRegion;
}
