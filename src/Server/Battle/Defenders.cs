using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;

namespace QV.Server;

/// <summary>Converts another player's heroes to enemies. Each hero is a wave of its own.</summary>
public static class Defenders
{
    private const string Alone = "one";

    /// <summary>
    /// Multiply a defender's health and attack, by level, since a single hero fights a team of five. An even team defeats one to two of five;
    /// simulated battles have shown these factors. Beginners hit so weakly that more health would only make battles longer.
    /// </summary>
    private static readonly (int Level, double Health, double Attack)[] Factors = [(1, 4.5, 5), (10, 6, 3.6), (20, 9, 3), (40, 8.5, 3), (60, 10.5, 3)];

    /// <summary>How much stronger a defender becomes with each hero who has fallen before.</summary>
    private const double Rage = 0.2;

    private const int Turn = 2;

    /// <param name="rewards">The drops of each hero.</param>
    /// <param name="isFallen">Whether the hero in each slot is defeated. These are left out, and the others keep their wave numbers.</param>
    public static List<PvPBattleWave> WavesOf(IReadOnlyList<Profile.Hero> heroes, Data config, List<Reward> rewards, Func<int, bool>? isFallen = null) =>
        [.. heroes.Index().Where(place => isFallen?.Invoke(place.Index) != true)
            .Select(place => new PvPBattleWave(place.Index + 1, Alone, [Make(place.Item, place.Index + 1, config, rewards)]))];

    private static PvPEnemy Make(Profile.Hero hero, int id, Data config, List<Reward> rewards)
    {
        var kind = config.Heroes[hero.ConfigHeroId];
        // Defenders fight in their order, so all earlier ones have fallen.
        var rage = 1 + Rage * (id - 1);
        var (healthFactor, attackFactor) = FactorsAt(hero.Level + 1);
        // Heroes have no enemy effects of their own, so take those that all enemies share.
        var effects = config.Enemies.Values.First();
        var enemy = new PvPEnemy
        {
            EnemyInstanceId = id, HeroAssetId = kind.HeroId!, EnemyFxAssetId = effects.EnemyFxAssetId, DeathFxAssetId = effects.DeathFxAssetId,
            Turn = Turn, InitialTurn = Turn, SkillIds = [.. kind.DefenderSkillIds ?? []], HeroTypeIds = [.. kind.HeroTypeIds], Rewards = rewards,
            Attack = (int)(kind.AttackAtLevel(hero.Level, hero.AwakeningLevel) * attackFactor * rage),
            HealthAsDouble = Math.Round(kind.HealthAtLevel(hero.Level, hero.AwakeningLevel) * healthFactor * rage),
        };
        if (hero.Skin is { Length: > 0 } skin) enemy.SkinId = skin;
        return enemy;
    }

    private static (double Health, double Attack) FactorsAt(int level)
    {
        var next = Array.FindIndex(Factors, point => point.Level > level);
        if (next <= 0) return (Factors[next < 0 ? ^1 : 0].Health, Factors[next < 0 ? ^1 : 0].Attack);
        var (from, to) = (Factors[next - 1], Factors[next]);
        var share = (double)(level - from.Level) / (to.Level - from.Level);
        return (double.Lerp(from.Health, to.Health, share), double.Lerp(from.Attack, to.Attack, share));
    }
}
