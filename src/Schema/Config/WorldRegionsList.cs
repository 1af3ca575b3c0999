namespace QV.Config;

public partial class WorldRegionsList : IConfigSetup
{
    /// <summary>Regions without missions are no part of the journey.</summary>
    public void Setup(Data data) => RegionIds.RemoveAll(id => data.RegionMissionIdsLookup[id].MissionIds.Count == 0);
}
