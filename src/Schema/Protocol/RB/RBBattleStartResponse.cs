using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;

namespace QV.Protocol.RB;

public partial class RBBattleStartResponse : IBattleStartMissionProvider
{
    private Data? _data;

    string IBattleStartMissionProvider.MissionInstanceId => BattleInstanceId;
    float IBattleStartMissionProvider.MoveClock => (float)(RaidBoss.ConfigRaidBoss?.BattleTimerSeconds ?? 0);
    List<Reward> IBattleStartMissionProvider.FirstVictoryRewards => [];
    List<Reward> IBattleStartMissionProvider.ParticipationRewards => [];
    BattleContinueType IBattleStartMissionProvider.BattleContinueType => BattleContinueType.None;

    public void Setup(Data data)
    {
        _data = data;
        RaidBoss.Setup(data, data.Context.Now);
    }

    /// <summary>Returns a single wave with the boss and its remaining health.</summary>
    public List<MissionWave> GetMissionWaves()
    {
        var config = RaidBoss.ConfigRaidBoss!;
        var enemy = new MissionWaveEnemy(RaidBoss.Id, RaidBoss.Level, config.InitialTurn, []) { EnemyInstanceId = -1, SkipIntro = true };
        enemy.SetProxyEnemy(BattleAdditionsUtil.CreateProxyConfigEnemy(_data!, RaidBoss), RaidBoss.Attack, RaidBoss.Defense,
            RaidBoss.CurrentHealthAsDouble, RaidBoss.MaxHealth);
        return [new(0, MissionWaveType.Boss, config.EnemyFormationId, [enemy])];
    }

    public List<Profile.Relic> GetDefenderRelics(List<string> situationIds) => [];
}
