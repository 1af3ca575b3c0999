namespace QV.Config;

public partial class Region : IConfigSetup
{
    private Data _data = null!;
    private List<string> _missionIds = [];

    public World? World { get; private set; }

    /// <summary>The index in the world, or -1 for regions that the world doesn't list.</summary>
    public int IndexInWorld { get; private set; }

    public Region? PrevRegion { get; private set; }
    public Region? NextRegion { get; private set; }
    public Mission? FirstMission { get; private set; }
    public Mission? LastMission { get; private set; }

    public void Setup(Data data)
    {
        _data = data;
        World = data.Worlds[WorldId];
        var list = data.WorldRegionIdsLookup[WorldId];
        list.Setup(data);
        IndexInWorld = list.RegionIds.IndexOf(RegionId);
        Region? At(int index) => IndexInWorld >= 0 && index >= 0 && index < list.RegionIds.Count ? data.Regions[list.RegionIds[index]] : null;
        (PrevRegion, NextRegion) = (At(IndexInWorld - 1), At(IndexInWorld + 1));

        _missionIds = data.RegionMissionIdsLookup[RegionId].MissionIds;
        (FirstMission, LastMission) = _missionIds is [var first, ..] ? (data.Missions[first], data.Missions[_missionIds[^1]]) : (null, null);
    }

    public int GetTotalMissionCount() => _missionIds.Count;

    /// <summary>Whether the signed-in player has reached the region. Ignores the conditions of the world.</summary>
    public bool IsUnlocked() => _data.Context.Player is { } player && _data.Regions[player.GetHighestUnlockedRegionId(WorldId)].IndexInWorld >= IndexInWorld;

    /// <summary>Whether the region was completed with three stars in all missions.</summary>
    public bool IsMastered() => IsCompleted() && StarCount(_data.Context.Player!) == MaxStars;

    /// <summary>The maximum number of stars.</summary>
    public int MaxStars => 3 * _missionIds.Count;

    public int StarCount(Profile.Player player) => _missionIds.Sum(id => _data.Missions[id].StarCount(player));

    /// <summary>Whether the signed-in player has completed the region.</summary>
    public bool IsCompleted() => _data.Context.Player is { } player && IsCompletedBy(player);

    internal bool IsCompletedBy(Profile.Player player) =>
        player.GetHighestCompletedMission(WorldId) is { } furthest
        && (furthest.Region == this ? furthest == LastMission : IndexInWorld < furthest.Region!.IndexInWorld);
}
