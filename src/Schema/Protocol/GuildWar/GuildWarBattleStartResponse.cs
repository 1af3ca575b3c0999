using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;

namespace QV.Protocol.GuildWar;

public partial class GuildWarBattleStartResponse : IBattleStartMissionProvider
{
    private Data? _data;

    string IBattleStartMissionProvider.MissionInstanceId => BattleInstanceId;
    float IBattleStartMissionProvider.MoveClock => 0;
    List<Reward> IBattleStartMissionProvider.FirstVictoryRewards => [];
    BattleContinueType IBattleStartMissionProvider.BattleContinueType => BattleContinueType.None;

    public void Setup(Data data)
    {
        _data = data;
        foreach (var relic in DefenderRelics ?? []) relic.Setup(data);
    }

    /// <summary>Creates new waves on each call.</summary>
    public List<MissionWave> GetMissionWaves() => BattleAdditionsUtil.CreateMissionWaves(_data!, MissionWaves, skipIntros: false);

    public List<Profile.Relic> GetDefenderRelics(List<string> situationIds) =>
        BattleAdditionsUtil.GetFilteredDefenderRelics(DefenderRelics ?? [], situationIds);
}
