namespace QV.Config;

public partial class World : IConfigSetup, ISituationProvider
{
    private Data _data = null!;

    public void Setup(Data data) => _data = data;

    public int GetTotalRegionCount() => RegionIds.Count;

    public int GetTotalMissionCount() => RegionIds.Sum(region => _data.RegionMissionIdsLookup[region].MissionIds.Count);

    public List<string> GetAttackerSituationIds() => SituationIds;
    public List<string> GetDefenderSituationIds() => [];

    private List<string> RegionIds => _data.WorldRegionIdsLookup[WorldId].RegionIds;
}
