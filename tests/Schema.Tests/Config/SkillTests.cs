using QV.Config;
using static QV.Config.SkillEffectType;

namespace Vantorial.Schema.Tests;

public class SkillTests
{
    private readonly SmallCast _cast = new();

    [Theory]
    [InlineData(BaseSelfPercent, AffinityID.Any, true, false)]
    [InlineData(ModifyHeroesHealth, AffinityID.Any, true, false)]
    [InlineData(ModifyHeroesHealth, AffinityID.Fire, true, true)]
    [InlineData(ModifyHeroesHealth, AffinityID.Water, false, false)]
    [InlineData(HealPlayer, AffinityID.Any, true, true)]
    public void A_skill_is_for_heroes_who_gain_from_it(SkillEffectType type, AffinityID only, bool own, bool mate)
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(type));
        if (only != AffinityID.Any) skill.ApplyHeroAffinity = [only];
        var hero = _cast.Start();
        Assert.Equal((own, mate), (skill.CanApplyToHero(hero, true, null), skill.CanApplyToHero(hero, false, null)));
        Assert.False(skill.CanApplyToHero(null, true, null));
    }

    [Theory]
    [InlineData(GearTargetType.All, 0, true)]
    [InlineData(GearTargetType.Affinity, 0, true)]
    [InlineData(GearTargetType.Affinity, (int)AffinityID.Fire, true)]
    [InlineData(GearTargetType.Affinity, (int)AffinityID.Water, false)]
    [InlineData(GearTargetType.HeroType, 3, false)]
    [InlineData(GearTargetType.HeroType, 0, true)]
    public void Gear_says_whom_its_skills_are_for(GearTargetType type, int id, bool admits)
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(HealPlayer));
        (skill.InheritApplyHero, skill.ApplyHeroAffinity) = (true, [AffinityID.Earth]);
        var hero = _cast.Start();
        Assert.Equal(admits, skill.CanApplyToHero(hero, true, new GearTarget { Type = type, Id = id }));
        Assert.False(skill.CanApplyToHero(hero, true, null));
    }

    [Fact]
    public void Skills_that_make_each_other_can_be_searched_to_the_end()
    {
        var maker = _cast.AddSkill("maker", new SkillEffect(SubSkill) { Skillids = ["made", "made"] });
        var made = _cast.AddSkill("made", new SkillEffect(NewSkill) { Skillids = ["maker"] }, new SkillEffect(DispelTarget) { Skill = "poison" });
        _cast.Start();
        Assert.Equal([maker, made, made], maker.Tree);
        Assert.Equal(["poison"], maker.GetDispelTypes());
        Assert.False(maker.HasHardCounter(new HashSet<string> { "poison" }));
    }

    [Theory]
    [InlineData("poison", true)]
    [InlineData("burn", false)]
    public void An_answer_to_enemy_skills_is_one_that_ends_them(string type, bool counters)
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(DispelEnemySkills) { Skill = "poison" });
        skill.SkillTriggers = [new(SkillTriggerType.IfEnemySkill) { Skill = "burn" }];
        _cast.Start();
        Assert.Equal(counters, skill.HasHardCounter(new HashSet<string> { type }));
    }

    [Fact]
    public void A_skill_that_no_hero_has_works_in_its_whole_mission()
    {
        foreach (var id in (string[])["everywhere", "owned"]) _cast.AddSkill(id).SkillTriggers = [new(SkillTriggerType.Mission) { Mission = "rain" }];
        _cast.Data.Heroes[SmallCast.Hero].AdditionalSkillIds = ["owned"];
        _cast.Data.Missions["rain"] = new() { MissionId = "rain", ParentType = MissionParentType.Practice };
        _cast.Start();
        _cast.Start();
        Assert.Equal([_cast.Data.Skills["everywhere"]], _cast.Data.Missions["rain"].Skills);
    }

    [Fact]
    public void What_an_effect_leaves_out_has_a_meaning()
    {
        var effect = new SkillEffect(Damage);
        Assert.Equal((0, 0, 1, 1, -1), (effect.ExValue.Evaluated, effect.ExTurns.Evaluated, effect.ExCount.Evaluated, effect.ExMultiply.Evaluated, effect.ExDuration.Evaluated));
        Assert.Equal(3, new SkillTrigger(SkillTriggerType.TurnCountLess) { Value = 3 }.ExThreshold.Evaluated);
    }

    [Fact]
    public void Skills_are_found_by_what_they_do()
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(SubSkill) { Skillids = ["Made"] }, new SkillEffect(DispelTarget) { Skill = "Poison" });
        skill.Types = ["Burn"];
        var terms = new HashSet<string>();
        skill.AddTerms(terms);
        Assert.Equal(["effect:dispeltarget", "effect:subskill", "subskill:made", "type:Poison", "type:burn"], terms.Order(StringComparer.Ordinal));
    }
}
