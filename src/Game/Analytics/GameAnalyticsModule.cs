using QV.Protocol;

namespace QV;

/// <summary>Adds the events whose arguments are types of a feature.</summary>
public abstract class GameAnalyticsModule : AnalyticsModule
{
    public virtual void ScreenViewGuildWarMatch(GuildWarMatchDetails matchDetails, string screenName, string? details, string? reason,
        AnalyticsHistory history)
    { }
    public virtual void MissionStart(Protocol.StartMissionResponse startMission, Profile.Team team, Profile.SocialBasicInfo? helper, Battle battle,
        Config.MissionParentType missionParentType)
    { }
    public virtual void MissionWaveStart(Protocol.StartMissionResponse startMission, Profile.Team team, Battle battle,
        Config.MissionParentType missionParentType)
    { }
    public virtual void MissionContinue(Protocol.StartMissionResponse startMission, Profile.Team team, Battle battle, string continueType,
        Config.MissionParentType missionParentType)
    { }
    public virtual void MissionQuit(Protocol.StartMissionResponse startMission, Profile.Team team, Battle battle,
        Config.MissionParentType missionParentType)
    { }
    public virtual void MissionFailure(Protocol.StartMissionResponse startMission, Profile.Team team, Battle battle,
        Config.MissionParentType missionParentType)
    { }
    public virtual void MissionSuccess(Protocol.StartMissionResponse startMission, Profile.Team team, Battle battle,
        Config.MissionParentType missionParentType)
    { }
    public virtual void MissionRewards(Protocol.StartMissionResponse startMission, Profile.Team team, List<Analytics.RewardEntry> rewards) { }
    public virtual void RaidBossClaim(RaidBossObservable observableRaidBoss) { }
    public virtual void GuildWarMessage(GuildWarMatchDetails matchDetails, string messageGuid) { }
    public virtual void GuildWarBattleStart(int battleStartWaveIndex, int groupIndex, int teamIndex, string enemyGamerId,
        IBattleStartMissionProvider missionProvider, GuildWarMatchDetails matchDetails, List<Config.Scroll> scrollsList)
    { }
    public virtual void GuildWarBattleWaveClear(int battleStartWaveIndex, int clearIndex, string enemyGamerId, IBattleStartMissionProvider missionProvider,
        GuildWarMatchDetails matchDetails, Battle battle)
    { }
    public virtual void GuildWarBattleFailure(bool isQuit, int battleStartWaveIndex, int failIndex, string enemyGamerId,
        IBattleStartMissionProvider missionProvider, GuildWarMatchDetails matchDetails, Battle battle)
    { }
    public virtual void GuildWarBattleSuccess(string enemyGamerId, IBattleStartMissionProvider missionProvider,
        GuildWarMatchDetails matchDetails, Battle battle)
    { }
    public virtual void GuildWarBattleReward(string enemyGamerId, List<Profile.Reward> rewards, IBattleStartMissionProvider missionProvider,
        GuildWarMatchDetails matchDetails)
    { }
}
