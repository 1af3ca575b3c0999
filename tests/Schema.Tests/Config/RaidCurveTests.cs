using QV.Config;

namespace Vantorial.Schema.Tests;

public sealed class RaidCurveTests
{
    private const string Levels = "levels", Damage = "damage";

    /// <summary>A release can shorten the curves while a boss of a higher level lives.</summary>
    [Fact]
    public void A_boss_above_its_curves_has_the_strength_and_rewards_of_the_last_level()
    {
        var data = new Data { RaidBossCurves = new() { [Levels] = [new(Levels, 0, 1), new(Levels, 1, 3)] } };
        data.RaidBosses = new()
        {
            ["boss"] = new() { HealthGrowth = 10, HealthCurveId = Levels, AttackGrowth = 1, AttackCurveId = Levels, RaidBossActivityId = "" },
        };
        data.RaidBossActivities = [];
        var boss = new QV.Profile.RaidBoss { ConfigId = "boss", Level = 7 };
        boss.Setup(data, DateTime.UnixEpoch);
        Assert.Equal((30, 3), (boss.MaxHealth, boss.Attack));
        Assert.Equal(30, Reward(Levels).RewardAmountAtLevel(data, boss.Level));
    }

    [Theory]
    [InlineData(50, 20)]
    [InlineData(100, 30)]
    [InlineData(200, 50)]
    [InlineData(250, 70)]
    [InlineData(0, 10)]
    public void Rewards_follow_the_damage_also_where_two_rows_have_the_same_level(double damage, double amount)
    {
        RaidBossCurve[] rows = [new(Damage, 0, 1), new(Damage, 100, 3), new(Damage, 200, 5), new(Damage, 200, 7)];
        var data = new Data { RaidBossCurves = new() { [Damage] = [.. rows], [Levels] = [new(Levels, 0, 0)] } };
        Assert.Equal(amount, Reward(Levels).RewardAmountWithObjectiveCurve(data, level: 0, damage, Damage));
    }

    private static RaidBossReward Reward(string curve) => new("", LootItemType.Currency, "gold", 10, curve, 0);
}
