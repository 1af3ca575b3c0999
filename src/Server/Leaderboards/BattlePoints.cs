using QV.Config;

namespace QV.Server;

/// <summary>The points that a won battle pays on leaderboards.</summary>
public static class BattlePoints
{
    /// <summary>Battles against raid bosses cost no stamina. They count like a mission that costs as much.</summary>
    public const int RaidBossCost = 6;

    private const int EveryLevel = 10;

    /// <summary>Hard battles pay more for each unit of stamina, so that no easy one is the best source.</summary>
    /// <param name="level">The level of the strongest enemy, from 1.</param>
    public static long For(int cost, int level) => (long)cost * (EveryLevel + level);

    public static long For(Mission mission, GameState game) =>
        For(mission.CurrencyCost, game.Rules.Missions[mission.MissionId].Waves.SelectMany(static wave => wave.Enemies).Max(static enemy => enemy.Level));
}
