using QV.Config;

namespace QV.Profile;

/// <summary>How far the player has come. The server keeps the furthest mission of each world; everything else follows from it.</summary>
public partial class Player
{
    /// <summary>The empty text before the first region is done.</summary>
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

    /// <summary>None for one that the campaign doesn't know any more.</summary>
    internal Mission? GetHighestCompletedMission(string worldId) =>
        HighestCompletedMissionIds?.GetValueOrDefault(worldId) is { } id && Data.Missions.GetValueOrDefault(id) is { Region: not null } mission ? mission : null;

    private Region FirstRegion(string worldId) => Data.Regions[Data.WorldRegionIdsLookup[worldId].RegionIds[0]];

    private Region? HighestCompletedRegion(string worldId) =>
        GetHighestCompletedMission(worldId) is not { } mission ? null : mission == mission.Region!.LastMission ? mission.Region : mission.Region.PrevRegion;
}
