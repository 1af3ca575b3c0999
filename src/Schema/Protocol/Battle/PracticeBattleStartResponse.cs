using QV.Config;
using QV.Profile;
using QV.Protocol.POW;

namespace QV.Protocol.Battle;

public partial class PracticeBattleStartResponse : IBattleStartMissionProvider
{
    private Data? _data;

    string IBattleStartMissionProvider.MissionInstanceId => "";
    float IBattleStartMissionProvider.MoveClock => 0;
    List<Reward> IBattleStartMissionProvider.FirstVictoryRewards => [];
    List<Reward> IBattleStartMissionProvider.ParticipationRewards => [];
    HashSet<EventType>? IBattleStartMissionProvider.PowEvents => null;
    BattleContinueType IBattleStartMissionProvider.BattleContinueType => BattleContinueType.None;

    public void Setup(Data data)
    {
        _data = data;
        foreach (var relic in DefenderRelics) relic.Setup(data);
    }

    /// <summary>Creates new waves on each call.</summary>
    public List<MissionWave> GetMissionWaves() => BattleAdditionsUtil.CreateMissionWaves(_data!, MissionWaves, skipIntros: false);

    public List<Profile.Relic> GetDefenderRelics(List<string> situationIds) => BattleAdditionsUtil.GetFilteredDefenderRelics(DefenderRelics, situationIds);
}
