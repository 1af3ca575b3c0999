using Vantorial.Engine;

namespace QV;

/// <summary>Assigns enemies to the slots of a formation. Summoned enemies get the free ones.</summary>
public sealed class BattleEnemySummonSlotsUtil
{
    private readonly Dictionary<string, BattleEnemy?[]> _summonedEnemySlots = [];
    private int _currentWaveNumber = -1;

    private static BattleEnemySummonSlotsUtil Current => World.Current.Service<BattleEnemySummonSlotsUtil>();

    /// <summary>Returns true once for each wave. The caller clears the slots then.</summary>
    public static bool NeedsWaveReset(int waveNumber)
    {
        var slots = Current;
        if (waveNumber == slots._currentWaveNumber) return false;
        World.Current.Log.Info($"IS CLEARING{slots._currentWaveNumber} and {waveNumber}");
        slots._currentWaveNumber = waveNumber;
        return true;
    }

    public static void ClearSlots() => Current._summonedEnemySlots.Clear();

    /// <summary>Removes the enemies of a battle that is over, which would keep its whole screen in memory.</summary>
    public static void Forget(Battle battle)
    {
        var slots = Current._summonedEnemySlots;
        foreach (var (formation, enemies) in slots)
            if (Array.Exists(enemies, enemy => enemy?.Battle == battle)) slots.Remove(formation);
    }

    public static bool DoesFormationExist(string formation) => Current._summonedEnemySlots.ContainsKey(formation);

    public static int GetSizeOfFormation(string formation) => ConfigManager.Data.EnemyFormations![formation].Count;

    public static void AddEnemyAtIndex(BattleEnemy enemy, string formation, int index)
    {
        var slots = Current._summonedEnemySlots;
        if (!slots.TryGetValue(formation, out var enemies)) slots[formation] = enemies = new BattleEnemy?[GetSizeOfFormation(formation)];
        enemies[index] = enemy;
    }

    public static BattleEnemy? GetEnemyAtIndex(int index, string formation) =>
        Current._summonedEnemySlots.TryGetValue(formation, out var enemies) && index < enemies.Length ? enemies[index] : null;

    public static int GetNumberAliveInFormation(string formation) =>
        Current._summonedEnemySlots.TryGetValue(formation, out var enemies)
            ? enemies.Take(GetSizeOfFormation(formation)).Count(enemy => enemy is { CurrentHealthPoints: > 0 })
            : 0;

    public static string GetGroup(string formation) => formation;
}
