using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;

namespace QV.Protocol;

public partial class StartMissionResponse : IBattleStartMissionProvider
{
    float IBattleStartMissionProvider.MoveClock => 0;
    List<Reward> IBattleStartMissionProvider.FirstVictoryRewards => FirstVictoryRewards ?? [];
    List<Reward> IBattleStartMissionProvider.ParticipationRewards => [];
    BattleContinueType IBattleStartMissionProvider.BattleContinueType => BattleContinueType.Standard;

    void IBattleStartMissionProvider.Setup(Data data) { }

    List<MissionWave> IBattleStartMissionProvider.GetMissionWaves() => MissionWaves;

    List<Profile.Relic> IBattleStartMissionProvider.GetDefenderRelics(List<string> situationIds) => [];
}
