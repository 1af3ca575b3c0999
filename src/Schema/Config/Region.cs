namespace QV.Config;

public partial class Region : IConfigSetup
{
    private Data _data = null!;
    private List<string> _missionIds = [];

    public World? World { get; private set; }

    /// <summary>From 0; -1 for a region that its world doesn't lead to.</summary>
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

    /// <summary>Whether the one who plays has got so far. The world's own conditions don't count here.</summary>
    public bool IsUnlocked() => _data.Circumstances.Player is { } player && _data.Regions[player.GetHighestUnlockedRegionId(WorldId)].IndexInWorld >= IndexInWorld;

    /// <summary>Completed, with three stars everywhere.</summary>
    public bool IsMastered() => IsCompleted() && StarCount(_data.Circumstances.Player!) == MaxStars;

    /// <summary>The most stars that there are to earn.</summary>
    public int MaxStars => 3 * _missionIds.Count;

    public int StarCount(Profile.Player player) => _missionIds.Sum(id => _data.Missions[id].StarCount(player));

    /// <summary>By the one who plays.</summary>
    public bool IsCompleted() => _data.Circumstances.Player is { } player && IsCompletedBy(player);

    internal bool IsCompletedBy(Profile.Player player) =>
        player.GetHighestCompletedMission(WorldId) is { } furthest
        && (furthest.Region == this ? furthest == LastMission : IndexInWorld < furthest.Region!.IndexInWorld);
}
