using System.Globalization;
using QV.Config;

namespace QV.Protocol;

/// <summary>An enemy in a wave. The statistics for its level are available after <see cref="Setup"/>.</summary>
public partial class MissionWaveEnemy : IConfigSetup
{
    private Data? _data;

    public Enemy? Enemy { get; private set; }

    /// <summary>Whether the enemy is present from the start, without an introduction.</summary>
    public bool SkipIntro { get; set; }

    public long Attack { get; private set; }
    public long Defense { get; private set; }
    public double Health { get; private set; }
    public double MaxHealth { get; private set; }

    /// <summary>Links the enemy with the configuration, unless one was already set.</summary>
    public void Setup(Data data)
    {
        _data = data;
        if (Enemy is null) SetEnemy(data.Enemies[EnemyId], Level);
    }

    /// <summary>Sets an enemy that was summoned by a skill.</summary>
    public void SetEnemy(Enemy enemy, int level)
    {
        (Enemy, Level) = (enemy, level);
        Attack = enemy.Attack + (long)Math.Round(enemy.AttackGrowth * level);
        Defense = enemy.Defense + (long)Math.Round(enemy.DefenseGrowth * level);
        Health = MaxHealth = enemy.HealthAsDouble + Math.Round(enemy.HealthGrowth * level);
    }

    /// <summary>Sets an enemy that is not part of the configuration.</summary>
    public void SetProxyEnemy(Enemy proxy, long attack, long defense, double health, double maxHealth)
    {
        Enemy = proxy;
        Attack = attack;
        Defense = defense;
        Health = health;
        MaxHealth = maxHealth;
    }

    /// <summary>The enemy's statistics for analytics.</summary>
    public string AnalyticsStats => string.Create(CultureInfo.InvariantCulture, $"{Enemy?.Turn}|{Attack}|{Defense}|{Health}|{InitialTurn}");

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
