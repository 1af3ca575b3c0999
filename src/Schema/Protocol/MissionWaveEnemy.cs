using QV.Config;

namespace QV.Protocol;

/// <summary>An enemy of a wave. What its level makes of its kind is there after <see cref="Setup"/>.</summary>
public partial class MissionWaveEnemy : IConfigSetup
{
    private Data? _data;

    public Enemy? Enemy { get; private set; }

    /// <summary>It stands there from the beginning, without its card.</summary>
    public bool SkipIntro { get; set; }

    public long Attack { get; private set; }
    public long Defense { get; private set; }
    public double Health { get; private set; }
    public double MaxHealth { get; private set; }

    public string AnalyticsStats => $"{Enemy?.Turn}|{Attack}|{Defense}|{Health}|{InitialTurn}";

    /// <summary>Enemies that were given one already keep it, with its numbers.</summary>
    public void Setup(Data data)
    {
        _data = data;
        if (Enemy is null) SetEnemy(data.Enemies[EnemyId], Level);
    }

    /// <summary>For one that a skill summons.</summary>
    public void SetEnemy(Enemy enemy, int level)
    {
        (Enemy, Level) = (enemy, level);
        Attack = enemy.Attack + (long)Math.Round(enemy.AttackGrowth * level);
        Defense = enemy.Defense + (long)Math.Round(enemy.DefenseGrowth * level);
        Health = MaxHealth = enemy.HealthAsDouble + Math.Round(enemy.HealthGrowth * level);
    }

    /// <summary>For one that no configuration describes.</summary>
    public void SetProxyEnemy(Enemy proxy, long attack, long defense, double health, double maxHealth) =>
        (Enemy, Attack, Defense, Health, MaxHealth) = (proxy, attack, defense, health, maxHealth);

    public Profile.Hero? GetDropHero() => _data is null ? null : Rewards.Find(reward => reward.Type == LootItemType.Hero)?.GetHero(_data);

    public long GetDropCurrencyAmount(string currencyId) => Drops(LootItemType.Currency).GetValueOrDefault(currencyId);

    public long GetDropCatalystAmount(string catalystId) => Drops(LootItemType.Catalyst).GetValueOrDefault(catalystId);

    public long GetTotalDropCatalystAmount() => Drops(LootItemType.Catalyst).Values.Sum();

    public OrderedMap<string, long> GetAllDropCurrencies() => Drops(LootItemType.Currency);

    public OrderedMap<string, long> GetAllDropCatalysts() => Drops(LootItemType.Catalyst);

    private OrderedMap<string, long> Drops(LootItemType type)
    {
        var sums = new OrderedMap<string, long>();
        foreach (var reward in Rewards)
            if (reward.Type == type) sums[reward.Id] = sums.GetValueOrDefault(reward.Id) + reward.Amount;
        return sums;
    }
}
