using System.Globalization;
using QV.Config;
using QV.Protocol.Battle;

namespace QV.Protocol;

/// <summary>Creates enemies and waves for modes without configured missions: raid bosses, and heroes of other players.</summary>
public static class BattleAdditionsUtil
{
    public static List<MissionWave> CreateMissionWaves(Data data, List<PvPBattleWave> pvpWaves, bool skipIntros)
    {
        return pvpWaves.ConvertAll(wave =>
            new MissionWave(wave.WaveNumber, MissionWaveType.Standard, wave.EnemyFormationId, wave.Enemies.ConvertAll(CreateWaveEnemy)));

        MissionWaveEnemy CreateWaveEnemy(PvPEnemy e)
        {
            var enemy = new MissionWaveEnemy(IdOf(e), level: 0, e.InitialTurn, e.Rewards) { EnemyInstanceId = e.EnemyInstanceId, SkipIntro = skipIntros };
            enemy.SetProxyEnemy(CreateProxyConfigEnemy(data, e), e.Attack, e.Defense, e.HealthAsDouble, e.HealthAsDouble);
            return enemy;
        }
    }

    public static Enemy CreateProxyConfigEnemy(Data data, PvPEnemy e)
    {
        var enemy = new Enemy
        {
            EnemyId = IdOf(e), HeroAssetId = e.HeroAssetId, DropHeroId = e.HeroAssetId, HeroTypeIds = e.HeroTypeIds,
            Turn = e.Turn, InitialTurn = e.InitialTurn, Attack = e.Attack, Defense = e.Defense, HealthAsDouble = e.HealthAsDouble,
            EnemyFxAssetId = e.EnemyFxAssetId, DeathFxAssetId = e.DeathFxAssetId, SkillIds = e.SkillIds,
        };
        if (!string.IsNullOrEmpty(e.SkinId)) enemy.SkinId = e.SkinId;
        enemy.Setup(data);
        enemy.Display = "";
        return enemy;
    }

    public static Enemy CreateProxyConfigEnemy(Data data, Profile.RaidBoss rb)
    {
        var boss = rb.ConfigRaidBoss ?? throw new KeyNotFoundException($"the configuration has no raid boss {rb.ConfigId}");
        var enemy = new Enemy
        {
            EnemyId = rb.Id, HeroAssetId = boss.HeroAssetId, DropHeroId = boss.HeroAssetId, HeroTypeIds = boss.HeroTypeIds,
            Turn = boss.Turn, InitialTurn = boss.InitialTurn, Attack = boss.Attack, Defense = boss.Defense, HealthAsDouble = boss.HealthAsDouble,
            AttackGrowth = boss.AttackGrowth, DefenseGrowth = boss.DefenseGrowth, HealthGrowth = boss.HealthGrowth,
            EnemyFxAssetId = boss.EnemyFxAssetId, DeathFxAssetId = boss.DeathFxAssetId, SkillIds = boss.SkillIds,
        };
        if (!string.IsNullOrEmpty(boss.SkinId)) enemy.SkinId = boss.SkinId;
        enemy.Setup(data);
        enemy.Display = rb.Display;
        return enemy;
    }

    /// <summary>Returns the relics that are active in one of the situations.</summary>
    public static List<Profile.Relic> GetFilteredDefenderRelics(List<Profile.Relic> defenderRelics, List<string> situationIds) =>
        defenderRelics.FindAll(relic => Situation.SkillAppliesToSituations(relic.ConfigRelic.GearSituation?.SituationIds, situationIds));

    private static string IdOf(PvPEnemy enemy) => enemy.EnemyInstanceId.ToString(CultureInfo.InvariantCulture);
}
