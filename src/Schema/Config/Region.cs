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

    /// <summary>By the one who plays.</summary>
    public bool IsCompleted() => _data.Circumstances.Player is { } player && IsCompletedBy(player);

    internal bool IsCompletedBy(Profile.Player player) =>
        player.GetHighestCompletedMission(WorldId) is { } furthest
        && (furthest.Region == this ? furthest == LastMission : IndexInWorld < furthest.Region!.IndexInWorld);
}
