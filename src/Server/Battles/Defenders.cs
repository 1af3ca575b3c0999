using QV.Config;
using QV.Profile;
using QV.Protocol.Battle;

namespace QV.Server;

/// <summary>Makes opponents of another player's heroes: each of them is a wave of its own, and stands alone against a team.</summary>
internal static class Defenders
{
    private const string Alone = "one";

    /// <summary>A single hero has to last against five, and to be a threat to all of them.</summary>
    private const int HealthFactor = 8, AttackFactor = 2;

    private const int Turn = 2;

    /// <param name="rewards">What each of them drops.</param>
    /// <param name="isFallen">By place; fallen heroes keep their wave's number and are left out.</param>
    public static List<PvPBattleWave> WavesOf(IReadOnlyList<Profile.Hero> heroes, Data config, List<Reward> rewards, Func<int, bool>? isFallen = null) =>
        [.. heroes.Index().Where(place => isFallen?.Invoke(place.Index) != true).Select(place => new PvPBattleWave(place.Index + 1, Alone, [Make(place.Item, place.Index + 1, config, rewards)]))];

    private static PvPEnemy Make(Profile.Hero hero, int id, Data config, List<Reward> rewards)
    {
        var kind = config.Heroes[hero.ConfigHeroId];
        // Heroes have no effects of an enemy. All enemies share theirs.
        var effects = config.Enemies.Values.First();
        var enemy = new PvPEnemy
        {
            EnemyInstanceId = id, HeroAssetId = kind.HeroId!, EnemyFxAssetId = effects.EnemyFxAssetId, DeathFxAssetId = effects.DeathFxAssetId,
            Turn = Turn, InitialTurn = Turn, SkillIds = [.. kind.DefenderSkillIds ?? []], HeroTypeIds = [.. kind.HeroTypeIds], Rewards = rewards,
            Attack = kind.AttackAtLevel(hero.Level, hero.AwakeningLevel) * AttackFactor, HealthAsDouble = kind.HealthAtLevel(hero.Level, hero.AwakeningLevel) * (double)HealthFactor,
        };
        if (hero.Skin is { Length: > 0 } skin) enemy.SkinId = skin;
        return enemy;
    }
}
