namespace QV.Config;

public partial class WorldRegionsList : IConfigSetup
{
    /// <summary>Removes regions without missions.</summary>
    public void Setup(Data data) => RegionIds.RemoveAll(id => data.RegionMissionIdsLookup[id].MissionIds.Count == 0);
}
