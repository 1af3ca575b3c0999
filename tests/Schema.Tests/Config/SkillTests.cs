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
    public void CanApplyToHero_depends_on_the_effects(SkillEffectType type, AffinityID only, bool appliesToSelf, bool appliesToOthers)
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(type));
        if (only != AffinityID.Any) skill.ApplyHeroAffinity = [only];
        var hero = _cast.Start();
        Assert.Equal((appliesToSelf, appliesToOthers), (skill.CanApplyToHero(hero, true, null), skill.CanApplyToHero(hero, false, null)));
        Assert.False(skill.CanApplyToHero(null, true, null));
    }

    [Theory]
    [InlineData(GearTargetType.All, 0, true)]
    [InlineData(GearTargetType.Affinity, 0, true)]
    [InlineData(GearTargetType.Affinity, (int)AffinityID.Fire, true)]
    [InlineData(GearTargetType.Affinity, (int)AffinityID.Water, false)]
    [InlineData(GearTargetType.HeroType, 3, false)]
    [InlineData(GearTargetType.HeroType, 0, true)]
    public void Gear_targets_restrict_affinity_and_hero_type(GearTargetType type, int id, bool admits)
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(HealPlayer));
        (skill.InheritApplyHero, skill.ApplyHeroAffinity) = (true, [AffinityID.Earth]);
        var hero = _cast.Start();
        Assert.Equal(admits, skill.CanApplyToHero(hero, true, new GearTarget { Type = type, Id = id }));
        Assert.False(skill.CanApplyToHero(hero, true, null));
    }

    [Fact]
    public void Searching_circular_skills_terminates()
    {
        var maker = _cast.AddSkill("maker", new SkillEffect(SubSkill) { Skillids = ["made", "made"] });
        var subSkill = _cast.AddSkill("made", new SkillEffect(NewSkill) { Skillids = ["maker"] }, new SkillEffect(DispelTarget) { Skill = "poison" });
        _cast.Start();
        Assert.Equal([maker, subSkill, subSkill], maker.Tree);
        Assert.Equal(["poison"], maker.GetDispelTypes());
        Assert.False(maker.HasHardCounter(new HashSet<string> { "poison" }));
    }

    [Theory]
    [InlineData("poison", true)]
    [InlineData("burn", false)]
    public void Only_dispelling_skills_are_hard_counters(string type, bool counters)
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(DispelEnemySkills) { Skill = "poison" });
        skill.SkillTriggers = [new(SkillTriggerType.IfEnemySkill) { Skill = "burn" }];
        _cast.Start();
        Assert.Equal(counters, skill.HasHardCounter(new HashSet<string> { type }));
    }

    [Fact]
    public void Mission_skills_without_an_owner_apply_to_the_whole_mission()
    {
        foreach (var id in (string[])["everywhere", "owned"]) _cast.AddSkill(id).SkillTriggers = [new(SkillTriggerType.Mission) { Mission = "rain" }];
        _cast.Data.Heroes[SmallCast.Hero].AdditionalSkillIds = ["owned"];
        _cast.Data.Missions["rain"] = new() { MissionId = "rain", ParentType = MissionParentType.Practice };
        _cast.Start();
        _cast.Start();
        Assert.Equal([_cast.Data.Skills["everywhere"]], _cast.Data.Missions["rain"].Skills);
    }

    [Fact]
    public void Missing_effect_values_have_defaults()
    {
        var effect = new SkillEffect(Damage);
        Assert.Equal((0, 0, 1, 1, -1),
            (effect.ExValue.Evaluated, effect.ExTurns.Evaluated, effect.ExCount.Evaluated, effect.ExMultiply.Evaluated, effect.ExDuration.Evaluated));
        Assert.Equal(3, new SkillTrigger(SkillTriggerType.TurnCountLess) { Value = 3 }.ExThreshold.Evaluated);
    }

    [Fact]
    public void Skills_can_be_searched_by_their_effects()
    {
        var skill = _cast.AddSkill("skill", new SkillEffect(SubSkill) { Skillids = ["Made"] }, new SkillEffect(DispelTarget) { Skill = "Poison" });
        skill.Types = ["Burn"];
        var terms = new HashSet<string>();
        skill.AddTerms(terms);
        Assert.Equal(["effect:dispeltarget", "effect:subskill", "subskill:made", "type:Poison", "type:burn"], terms.Order(StringComparer.Ordinal));
    }
}
