namespace QV.Config;

public partial class Mission : IConfigSetup
{
    public enum FeaturedRewardCategory { Regular, FirstVictory }

    public enum CostCurrency { Currency, RaidTicket }

    /// <summary>None for missions outside of the campaign.</summary>
    public Region? Region { get; private set; }

    /// <summary>From 0; -1 outside of the campaign.</summary>
    public int IndexInRegion { get; private set; } = -1;

    public void Setup(Data data)
    {
        (Region, IndexInRegion) = (null, -1);
        if (ParentType != MissionParentType.Region) return;
        Region = data.Regions[ParentId];
        IndexInRegion = data.RegionMissionIdsLookup[ParentId].MissionIds.IndexOf(MissionId);
    }
}
