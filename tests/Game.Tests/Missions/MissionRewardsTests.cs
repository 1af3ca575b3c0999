using QV.Config;
using QV.Profile;

namespace QV.Tests;

/// <summary>The order in which the results of a mission present its rewards.</summary>
public sealed class MissionRewardsTests
{
    private static readonly Settings Settings = new() { XpCurrencyId = "xp", HardCurrencyId = "gems" };

    /// <summary>Rewards are written as "gold 3". "hero" is a hero, all others are currencies.</summary>
    [Theory]
    [InlineData("gold 3, gems 10", "gems 4", "gems 4, gold 3, gems 6")]
    [InlineData("gold 3, gems 10", "gems 10", "gems 10, gold 3")]
    [InlineData("gold 3, gems 10", "gems 11", "gold 3, gems 10")]
    [InlineData("gold 3, gold 4", "ink 1", "gold 7")]
    [InlineData("gold 3, hero 0, hero 0", "gold 3", "gold 3, hero 0, hero 0")]
    public void The_advertised_reward_of_a_first_victory_comes_first(string rewards, string advertised, string shown)
    {
        var featured = Read(advertised)[0];
        var mission = new Mission
        {
            FeaturedFirstVictoryRewardTypes = [featured.Type],
            FeaturedFirstVictoryRewardIds = [featured.Id],
            FeaturedFirstVictoryRewardAmounts = [(int)featured.Amount]
        };
        Assert.Equal(shown, Write(MissionRewards.FirstVictory(Read(rewards), mission)));
    }

    [Theory]
    [InlineData("gems 1, gold 5, gold 6", 8, "gold 11, xp 8, gems 1")]
    [InlineData("xp 2, gold 5", 8, "xp 10, gold 5")]
    [InlineData("", 0, "")]
    public void Experience_joins_the_treasures_and_gems_come_last(string drops, int experience, string shown) =>
        Assert.Equal(shown, Write(MissionRewards.Treasures(Read(drops), experience, Settings)));

    /// <summary>A newer server may know more types.</summary>
    [Theory]
    [InlineData(LootItemType.Nothing)]
    [InlineData((LootItemType)99)]
    public void Rewards_without_a_card_are_left_out(LootItemType type)
    {
        List<Reward> rewards = [new("", type, 1), .. Read("gold 3")];
        Assert.Equal("gold 3", Write(MissionRewards.FirstVictory(rewards, new())));
        Assert.Equal("gold 3", Write(MissionRewards.Treasures(rewards, experience: 0, Settings)));
    }

    private static List<Reward> Read(string rewards) =>
    [
        .. from reward in rewards.Split(", ", StringSplitOptions.RemoveEmptyEntries)
           let parts = reward.Split(' ')
           select new Reward(parts[0], parts[0] == "hero" ? LootItemType.Hero : LootItemType.Currency, long.Parse(parts[1], null)),
    ];

    private static string Write(List<Reward> rewards) => string.Join(", ", rewards.Select(reward => $"{reward.Id} {reward.Amount}"));
}
