using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>What battles report. The analytics front puts its own in place with <c>World.Provide</c>.</summary>
public class BattleAnalytics
{
    public static BattleAnalytics Current => World.Current.Service<BattleAnalytics>();

    public virtual void BattleMissionStart(BattleSceneModel model) { }
    public virtual void BattleMissionWaveStart(BattleSceneModel model, Battle battle) { }
    public virtual void BattleMissionContinue(BattleSceneModel model, Battle battle) { }
    public virtual void BattleMissionQuit(BattleSceneModel model, Battle battle) { }
    public virtual void BattleMissionFailure(BattleSceneModel model, Battle battle) { }
    public virtual void BattleMissionSuccess(BattleSceneModel model, Battle battle) { }
    public virtual void BattleMissionRewards(BattleSceneModel model) { }

    public virtual void RaidBossBattleAttack(RaidBoss raidBoss, double damage) { }
    public virtual void RaidBossBattleTimeout(RaidBoss raidBoss) { }
    public virtual void RaidBossBattleFailure(RaidBoss raidBoss) { }
    public virtual void RaidBossVictory(RaidBoss raidBoss) { }

    // The model has the opponent, the match and where in the opponent's team the battle began.

    public virtual void GuildWarBattleStart(BattleSceneModel model) { }
    public virtual void GuildWarBattleWaveClear(BattleSceneModel model, Battle battle) { }
    public virtual void GuildWarBattleFailure(bool isQuit, BattleSceneModel model, Battle battle) { }
    public virtual void GuildWarBattleSuccess(BattleSceneModel model, Battle battle) { }
    public virtual void GuildWarBattleReward(BattleSceneModel model, List<Reward> rewards) { }
}
