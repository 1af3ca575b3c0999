using QV.Config;
using QV.Profile;
using Vantorial.Tests;
using Relic = QV.Profile.Relic;

namespace Vantorial.Schema.Tests;

public sealed class CollectionTests
{
    private readonly SmallGame _game = new();

    [Theory]
    [InlineData(0, 0, 0, 0, 0)]
    [InlineData(0, 9, 0, 9, 0)]
    [InlineData(0, 10, 0, 0, 1)]
    [InlineData(0, 0, 35, 0, 2)]
    [InlineData(2, 0, 99, 0, 2)]
    [InlineData(1, 5, 10, 15, 1)]
    public void Experience_raises_the_level_up_to_the_last_one(int level, int xp, int more, int left, int reached)
    {
        _game.AddHeroKind("seer");
        _game.AddHero("hero", "seer", level).Xp = xp;
        Assert.Equal((left, reached), _game.Start().Heroes!["hero"].CalculateNextLevelAndXp(more));
    }

    [Fact]
    public void Levels_and_awakenings_increase_the_power()
    {
        _game.AddHeroKind("seer");
        var hero = _game.AddHero("hero", "seer", level: 2);
        _game.Start();
        Assert.Equal((15, 15, 100, 5), (hero.Attack, hero.AttackMax, hero.Health, hero.Recovery));
        // 1.5 + 0.5 + 1: rounded half to even.
        Assert.Equal(3, hero.Power);
        hero.AwakeningLevel = 1;
        Assert.Equal(16, hero.Attack);
        Assert.Equal(("3", 20), (hero.LevelDisplay, hero.GetXpToLevel(99)));
    }

    [Fact]
    public void Compatible_heroes_can_awaken_a_hero_up_to_the_last_awakening()
    {
        var kind = _game.AddHeroKind("seer");
        (kind.AwakeningMaxLevel, kind.AwakeningAlternateHeroIds) = (1, ["cousin"]);
        _game.AddHeroKind("cousin");
        _game.AddHeroKind("stranger");
        var hero = _game.AddHero("hero", "seer");
        foreach (var (id, of) in new[] { ("twin", "seer"), ("aunt", "cousin"), ("guest", "stranger") }) _game.AddHero(id, of);
        _game.Data.Currencies["dust"] = new() { CurrencyId = "dust" };
        _game.Me.Currencies = new() { ["dust"] = new("dust", 0, amount: 4, max: 0) };
        _game.Start();
        Assert.Equal(["twin", "aunt"], hero.CompatibleAwakenHeroIds());
        Assert.Equal((1, false), (hero.PendingAwakeningCount(), hero.HaveCurrencyToAwaken));
        _game.Me.Currencies["dust"].Amount = 5;
        Assert.True(hero.HaveCurrencyToAwaken);
        hero.AwakeningLevel = 2;
        Assert.Equal((-1, false), (hero.PendingAwakeningCount(), hero.HaveCurrencyToAwaken));
    }

    [Theory]
    [InlineData(5, 2)]
    [InlineData(7, 4)]
    public void The_power_of_a_relic_is_rounded_to_even_numbers(int power, int shown)
    {
        _game.Data.Relics["mask"] = new() { PowerBase = power, PowerDisplayMultiplier = 0.5 };
        Assert.Equal(shown, Relic.TempRelic(_game.Data, "mask", 0, 0).DisplayPower);
    }

    [Fact]
    public void Relics_only_strengthen_heroes_that_they_affect()
    {
        var cast = new SmallCast();
        foreach (var (id, affinity) in new[] { ("spark", AffinityID.Fire), ("drop", AffinityID.Water) })
        {
            var skill = cast.AddSkill(id, new SkillEffect(SkillEffectType.HealPlayer));
            (skill.ApplyHeroAffinity, skill.HideInUi) = ([affinity], true);
            cast.Data.Relics[id] = new() { SkillIds = [id], DefenderSkillIds = [], PowerBase = 7, PowerDisplayMultiplier = 1 };
        }
        var game = cast.Game;
        var hero = game.AddHero("hero", SmallCast.Hero);
        game.Me.Relics = new() { ["spark"] = new("spark", "spark", 0, 0, DateTimeUTC.Epoc), ["drop"] = new("drop", "drop", 0, 0, DateTimeUTC.Epoc) };
        game.Me.GuildWarDefenderTeamInfo = new(["empty", "hero"], ["spark", "gone", "drop"]);
        var player = game.Start();
        Assert.Equal((true, false),
            (player.Relics!["spark"].CanApplyToHero(hero, hideInUi: false), player.Relics["spark"].CanApplyToHero(hero, hideInUi: true)));
        Assert.False(player.Relics["drop"].CanApplyToHero(hero, hideInUi: false));
        Assert.Equal([hero, null, null, null, null], player.GuildWarDefenderTeamInfo!.AsProfileHeroList);
        Assert.Equal(hero.Power + 7, player.GuildWarDefenderTeamInfo.PowerLevel);
        // The power of an own team counts all relics.
        var team = new Team(0, "", ["hero", "gone"], ["spark", "drop"]);
        Assert.Equal((hero.Power + 14.0, hero.Health), (team.ComputeTeamPower(player, scrollsList: null), player.ComputeMaxTeamHealth(team)));
    }

    [Theory]
    [InlineData(false, "hero", true)]
    [InlineData(true, "hero", false)]
    [InlineData(false, "empty", false)]
    public void HasHeroCounter_finds_counters_to_a_defender(bool hidden, string member, bool counters)
    {
        var cast = new SmallCast();
        cast.AddSkill("cure", new SkillEffect(SkillEffectType.DispelEnemySkills) { Skill = "poison" }).SkillTriggers =
            [new(SkillTriggerType.EnemySkill) { Skill = "poison" }];
        cast.Data.Heroes[SmallCast.Hero].CounterSkillIds = ["cure"];
        cast.Data.EnemySkills["spit"] = new(["poison"], SmallGame.Text, [], SmallGame.Text, "", [], [], [], [], hidden);
        cast.Data.Relics["fang"] = new() { SkillIds = [], DefenderSkillIds = ["spit"] };
        cast.Game.AddHero("hero", SmallCast.Hero);
        cast.Game.Start();
        var foe = QV.Profile.Hero.TempHero(cast.Data, SmallCast.Hero, 0, 0, 0, null);
        Assert.Equal(counters, new Team(0, "", [member], []).HasHeroCounter(foe, [Relic.TempRelic(cast.Data, "fang", 0, 0)]));
    }

    [Fact]
    public void Records_of_unknown_types_are_removed_and_logged()
    {
        _game.AddHeroKind("seer");
        _game.AddHero("hero", "seer");
        _game.AddHero("from the future", "unheard of");
        _game.Me.TeamGroups = [new("", [new(0, "", ["from the future", "hero"], [])], [])];
        var player = _game.Start();
        Assert.Equal(["hero"], player.Heroes!.Keys);
        Assert.Single(_game.Log);
        Assert.Null(player.GetHeroAt(0, 0, 0));
        Assert.Equal(10, player.ComputeTeamAttackForAffinity(player.TeamGroups![0].Teams[0], AffinityID.Fire));
        Assert.True(player.Heroes["hero"].IsEquippedOnTeam);
    }

    [Theory]
    [InlineData("a b", 4, "a b new")]
    [InlineData("a b", 1, "a new")]
    [InlineData("a b", 6, "a b")]
    [InlineData("a b c d e f", 5, "a b c d e new")]
    public void Relic_slots_are_filled_in_order(string before, int position, string after)
    {
        var team = new Team(0, "", [], [.. before.Split(' ')]);
        team.Equip(new Relic { RelicId = "new" }, position);
        Assert.Equal(after, string.Join(' ', team.RelicIds));
    }

    [Fact]
    public void Applied_teams_share_changes_but_clones_do_not()
    {
        var team = new Team(0, "", ["a", "b"], []);
        var editor = new Team();
        editor.ApplyTeam(team);
        var clone = team.Clone();
        editor.Unequip(new QV.Profile.Hero { HeroId = "a" });
        Assert.Equal(["empty", "b"], team.HeroIds);
        Assert.Equal(["a", "b"], clone.HeroIds);
        editor.UnequipHeroes();
        Assert.True(team.EmptyHeroes);
    }
}
