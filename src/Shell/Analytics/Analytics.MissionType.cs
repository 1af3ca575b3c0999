namespace QV;

public sealed partial class Analytics
{
    /// <summary>The kind of mission for which a hero of another guild member was borrowed.</summary>
    public enum MissionType
    {
        BattleMission = 0,
        AllyMission = 1,
    }
}
