using QV.Config;
using QV.Protocol;
using static QV.Config.AffinityID;

namespace QV.Tests;

/// <summary>Operations of battles that content and developers can use.</summary>
public sealed class BattleOperationsTests : SkillBattle
{
    /// <param name="attacks">The damage of Ann, Ben and Cid to each enemy.</param>
    /// <param name="targets">The number of the enemy for each of them.</param>
    [Theory]
    [InlineData("50 60 10", "60 50 10", "2 1 3")]
    [InlineData("60 50 10", "100 5 5", "1 1 2")]
    [InlineData("60 50 10", "0 0 0", "1 1 1")]
    [InlineData("60 50 10", "500 500 -20", "1 1 1")]
    public void The_team_attacks_so_that_the_least_damage_is_wasted(string attacks, string healths, string targets)
    {
        Begin();
        foreach (var (enemy, health) in Enemies.Zip(healths.Split(' '))) enemy.AttackHealthPoints = double.Parse(health);
        var table = new OrderedMap<BattleTeamHero, Dictionary<BattleEnemy, GamerAttackData>>();
        foreach (var (hero, points) in Battle.TeamHeroes.Zip(attacks.Split(' ')))
            table[hero] = Enemies.ToDictionary(static enemy => enemy,
                enemy => new GamerAttackData { Hero = hero, Enemy = enemy, AttackPoints = double.Parse(points) });
        var plan = Controller.MaximizeAttack(table, Enemies);
        Assert.Equal(targets, string.Join(' ', Battle.TeamHeroes.Select(hero => Enemies.IndexOf(plan[hero]) + 1)));
        Assert.Empty(Controller.MaximizeAttack([], Enemies));
    }

    [Fact]
    public void Skills_of_living_enemies_that_rest_are_candidates()
    {
        foreach (var id in (string[])["rest", "active", "over", "dead", "mission"]) FoeSkill(id, EnemySkillTriggerType.NewGame);
        Begin();
        Give(Enemies[0], "rest");
        Give(Enemies[0], "active").Activated = true;
        Give(Enemies[1], "over").NeedsKill = true;
        Give(Enemies[2], "dead");
        Enemies[2].CurrentHealthPoints = 0;
        Give(Battle.MissionProxyEnemy, "mission");
        Assert.Equal(["rest", "mission"], Battle.GetCandidateEnemySkills().Select(static skill => skill.SkillId));
    }

    [Fact]
    public void Test_loot_is_added_to_some_enemies()
    {
        Data.Catalysts["moss"] = new() { CatalystId = "moss" };
        Data.Settings.GoldCurrencyId = "gold";
        Begin();
        var waves = Enumerable.Range(0, 2).Select(static wave => new MissionWave(wave, MissionWaveType.Standard, "three",
            [.. Enumerable.Range(0, 3).Select(static _ => new MissionWaveEnemy("frog", 0, 1, []))])).ToList();
        Battle.TestCreateCatalystLoots(BattleContext.Current, waves);
        Battle.TestCreateGoldCurrencyLoots(BattleContext.Current, waves);
        Assert.Equal(["moss", "gold", "moss gold", "moss", "moss gold", ""],
            waves.SelectMany(static wave => wave.Enemies).Select(static enemy => string.Join(' ', enemy.Rewards.Select(static reward => reward.Id))));
        Assert.All(waves.SelectMany(static wave => wave.Enemies).SelectMany(static enemy => enemy.Rewards), static reward =>
            Assert.InRange(reward.Amount, 1, reward.Type == LootItemType.Currency ? 999 : 9));
    }

    [Fact]
    public void Drawn_gems_are_compared_with_their_weights()
    {
        foreach (var (affinity, name) in new[] { (Fire, "Ember"), (Water, "Tide") })
            Data.Affinities[affinity] = new(affinity, LocalizedString.CreateString(name), "", "", "");
        Begin();
        var distribution = TileDistribution.FromPercentages([3, 0, 1], new(1));
        distribution.AddHistory(Water);
        distribution.DebugTilesAgainstDistribution([Fire, Fire, Water]);
        Assert.Equal(["Info: Verify TileDistribution: E75%:2(-1) T25%:1(0) ", "Info: Total TileDistribution: T25%:1(1) "], Lines.TakeLast(2));
    }
}
