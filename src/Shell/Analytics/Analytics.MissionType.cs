namespace QV;

public sealed partial class Analytics
{
    /// <summary>What a hero of another guild member was sent to.</summary>
    public enum MissionType
    {
        BattleMission = 0,
        AllyMission = 1,
    }
}
