using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Prepares the battle of a mission: the enemies of each wave, and their drops.</summary>
internal static class MissionBattles
{
    private const int Percent = 100;

    /// <summary>The percentage by which the gold of an enemy varies.</summary>
    private const int GoldSpread = 20;

    public static StartMissionResponse Prepare(Mission mission, Player player)
    {
        var rules = player.Game.Rules.Missions[mission.MissionId];
        var waves = rules.Waves.Select((wave, index) => PrepareWave(wave, index, player.Game)).ToList();
        List<MissionWaveEnemy> enemies = [.. waves.SelectMany(wave => wave.Enemies)];
        foreach (var (index, enemy) in enemies.Index()) enemy.EnemyInstanceId = index + 1;
        DistributeDrops(rules, enemies, player.Game);
        return new(Guid.NewGuid().ToString("N"), mission.MissionId, waves)
        {
            PowEvents = [.. Ledgers.Events],
            FirstVictoryRewards = mission.IsClearedBy(player.Profile) ? [] : [.. rules.FirstVictory],
        };
    }

    private static MissionWave PrepareWave(WaveRules wave, int index, GameState game)
    {
        var enemies =
            wave.Enemies.Select(enemy => new MissionWaveEnemy(enemy.EnemyId, enemy.Level - 1, game.Config.Enemies[enemy.EnemyId].InitialTurn, [])).ToList();
        var result = new MissionWave(index + 1, wave.Type, wave.FormationId, enemies);
        if (wave.IntroAssetId is { } intro) result.IntroAssetId = intro;
        if (wave.OutroAssetId is { } outro) result.OutroAssetId = outro;
        return result;
    }

    /// <summary>
    /// Distributes the drops. Each enemy drops some of the gold, and all together exactly what the map shows. Each other
    /// reward drops from one enemy, most likely the last.
    /// </summary>
    private static void DistributeDrops(MissionRules rules, List<MissionWaveEnemy> enemies, GameState game)
    {
        var goldLeft = rules.Gold;
        foreach (var (index, enemy) in enemies.Index())
        {
            var enemiesLeft = enemies.Count - index;
            var gold = enemiesLeft == 1 ? goldLeft : goldLeft / enemiesLeft * (Percent + game.Random.Next(-GoldSpread, GoldSpread + 1)) / Percent;
            goldLeft -= gold;
            if (gold > 0) enemy.Rewards.Add(new(game.Config.Settings.GoldCurrencyId, LootItemType.Currency, gold));
        }
        foreach (var drop in rules.Drops)
            if (game.Random.Next(Percent) < drop.Percent)
                enemies[Math.Max(game.Random.Next(enemies.Count), game.Random.Next(enemies.Count))].Rewards.Add(drop.Reward);
    }
}
