using QV.Config;
using Vantorial.Tests;
using Owned = QV.Profile.Hero;

namespace Vantorial.Schema.Tests;

public class EnemyTests
{
    private readonly SmallCast _cast = new();

    [Theory]
    [InlineData(null, AffinityID.Fire)]
    [InlineData(" ", AffinityID.Fire)]
    [InlineData("raincoat", AffinityID.Water)]
    public void The_skin_of_an_enemy_determines_its_affinity(string? skin, AffinityID affinity)
    {
        _cast.Data.HeroAssets["wet hero"] = new() { HeroId = "wet hero", AffinityId = AffinityID.Water };
        _cast.Data.Skins["raincoat"] = new() { SkinId = "raincoat", HeroAssetId = "wet hero" };
        var enemy = AddEnemy();
        if (skin is not null) enemy.SkinId = skin;
        var hero = _cast.Start();
        Assert.Equal((affinity, hero, null), (enemy.AffinityId, enemy.ConfigHero, enemy.DropHero));
    }

    [Fact]
    public void Heroes_that_counter_a_skill_are_found_in_order()
    {
        AddSkill("spray", SkillEffectType.NewSkill, "mist");
        AddSkill("mist", SkillEffectType.SubSkill, "spray").Types = ["poison"];
        var answer = _cast.AddSkill("answer", new SkillEffect(SkillEffectType.DispelEnemySkills) { Skill = "poison" });
        answer.SkillTriggers = [new(SkillTriggerType.EnemySkillActivated) { Skill = "poison" }];
        AddEnemy().SkillIds = ["spray"];
        var hero = _cast.Start();
        var (helpless, ready) = (new Owned(), new Owned { ConfigHero = hero });
        hero.CounterSkillIds = ["answer"];
        _cast.Start();
        Assert.Equal([ready, ready], _cast.Data.EnemySkills["spray"].FilterHeroesWithCounters([ready, helpless, ready]));
    }

    private Enemy AddEnemy() => _cast.Data.Enemies["foe"] = new()
    {
        EnemyId = "foe", HeroAssetId = SmallCast.Hero, DropHeroId = "", EnemyFxAssetId = "icon", DeathFxAssetId = "icon", HeroTypeIds = [], SkillIds = [],
    };

    private EnemySkill AddSkill(string id, SkillEffectType type, string makes) =>
        _cast.Data.EnemySkills[id] = new([], SmallGame.Text, [], SmallGame.Text, "", [], [], [], [], false)
        {
            SkillEffects = [new(type) { Skillids = [makes] }],
        };
}
