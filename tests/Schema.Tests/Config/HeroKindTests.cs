using QV.Config;
using Vantorial.Tests;
using Owned = QV.Profile.Hero;

namespace Vantorial.Schema.Tests;

public class HeroKindTests
{
    private readonly SmallCast _cast = new();

    [Theory]
    [InlineData(0, 17.5, 17)]
    [InlineData(-1, 17.5, 17)]
    [InlineData(1, 19.25, 19)]
    // A release has removed the second awakening.
    [InlineData(2, 19.25, 19)]
    public void A_stat_grows_with_the_level_and_with_the_awakening(int awakening, double exact, long whole)
    {
        var hero = _cast.Start();
        Assert.Equal(exact, hero.StatAtLevel(10, 2.5, 3, awakening));
        Assert.Equal(whole, hero.StatAtLevelFloorInt(10, 2.5, 3, awakening));
    }

    [Theory]
    [InlineData(100, 10, 1, 120)]
    [InlineData(101, 10, 1, 125)]
    [InlineData(100, 10, 1.5, 180)]
    [InlineData(-3, 0, 1, 0)]
    [InlineData(-7, 0, 1, -5)]
    [InlineData(int.MaxValue, 0, 1, int.MaxValue)]
    public void Feeding_prices_are_multiples_of_5(int xp, double growth, double multiplier, int gold)
    {
        var hero = _cast.Start();
        (hero.FeedXpBase, hero.FeedXpGrowth, _cast.Data.Settings.HeroFusionCostMultiplier) = (xp, growth, multiplier);
        Assert.Equal(gold, hero.FeedCostAtLevel(2));
    }

    [Fact]
    public void Negative_stats_become_0_and_high_levels_use_the_last_row()
    {
        var hero = _cast.Start();
        (hero.AttackBase, hero.SellBase, hero.SellGrowth) = (-50, int.MaxValue, 1e9);
        Assert.Equal(0, hero.AttackAtLevel(3, 0));
        Assert.Equal(int.MaxValue, hero.SellAtLevel(3));
        Assert.Equal((49, "1", 49), (hero.LevelMax, hero.HeroLevelCurveAt(-4).Display, hero.XpRequired(80)));
    }

    [Fact]
    public void Skills_and_icons_of_an_event_only_apply_while_it_is_active()
    {
        _cast.AddSkill("festive");
        _cast.Data.EventSkillTypes["festival"] = new("festival", SmallGame.Text, "icon", 0);
        _cast.Data.Events["week"] = new("week", Hour(0), Hour(1), Hour(2), Hour(3), repeatSeconds: 10 * 3600, "");
        _cast.Data.HeroEventSkills[SmallCast.Hero] =
        [
            new(SmallCast.Hero, ["festive"], "", "other icon", ["week"], EventPhases.Main, ["festival"]),
            new(SmallCast.Hero, [], "other icon", "", [], EventPhases.Main, []),
        ];
        var hero = _cast.Start();
        var filter = _cast.Data.EventSkillTypes["festival"];
        var owned = new Owned { ConfigHero = hero };

        // Before, during and after the event, and during its repetition.
        foreach (var (hour, isOn) in new[] { (0.5, false), (1.5, true), (2.5, false), (11.5, true) })
        {
            _cast.Game.Time = Hour(hour).ToDateTime();
            Assert.Equal(isOn ? 3 : 2, hero.AllSkills.Count());
            Assert.Equal(isOn, filter.MatchesHero(owned));
            // The first active event is used, even if it has no icon for the leader.
            Assert.Equal(isOn ? "icon" : "other icon", hero.CurrentLeaderSkillIconAsset(true)!.AssetId);
            Assert.Equal(isOn ? "other icon" : "icon", hero.CurrentActiveSkillIconAsset(true)!.AssetId);
            Assert.Equal("icon", hero.CurrentActiveSkillIconAsset(false)!.AssetId);
        }

        static DateTimeUTC Hour(double hour)
        {
            var moment = DateTimeUTC.FromDateTime(new DateTime(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc).AddHours(hour));
            moment.Unix /= 1000;
            return moment;
        }
    }

    [Fact]
    public void Setup_is_idempotent()
    {
        _cast.AddSkill("all", new SkillEffect(SkillEffectType.HeroIcon) { Sprite = "icon" }).AssetIds = ["icon"];
        _cast.Data.SkillTypes["poison"].SuperTypeId = "burn";
        _cast.Data.Skills["all"].SkillTriggers = [new(SkillTriggerType.IfStatus) { Condition = "-wet" }];
        _cast.Start();
        _cast.Start();
        var skill = _cast.Data.Skills["all"];
        Assert.Equal((1, 1, 1), (skill.Assets.Count, skill.EffectAssets.Count, _cast.Data.SkillTypes["burn"].SubTypes.Count));
        Assert.Equal(("wet", true), (skill.SkillTriggers![0].Condition, skill.SkillTriggers[0].ConditionIsNegative));
    }

    [Fact]
    public void Filters_never_match_heroes_of_unknown_types()
    {
        _cast.Start();
        var stranger = new Owned();
        ICardFilter[] filters = [_cast.Data.Affinities[AffinityID.Fire], new HeroType(1, SmallGame.Text, "", 0, false), .. _cast.Data.SkillTypes.Values,
            new CounterSkillType(_cast.Data.SkillTypes["burn"])];
        Assert.All(filters, filter => Assert.False(filter.MatchesHero(stranger)));
    }
}
