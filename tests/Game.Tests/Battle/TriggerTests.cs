using QV.Config;
using static QV.Config.SkillTriggerType;

namespace QV.Tests;

/// <summary>Evaluates triggers in a real battle.</summary>
public class TriggerTests
{
    private readonly TestBattle _test = new();

    private AbstractSkill Begin(string triggers, bool isEnemys = false)
    {
        if (isEnemys) _test.AddEnemySkill("skill", triggers, "Event(x)");
        else _test.AddSkill("skill", triggers, "Event(x)");
        _test.AddSkill("none_at_all", "UI");
        _test.AddHero("hero", AffinityID.Fire, skills: isEnemys ? ["none_at_all"] : ["none_at_all", "skill"]);
        _test.AddHero("other", AffinityID.Water);
        _test.AddEnemy("foe", AffinityID.Earth, skills: isEnemys ? ["skill"] : []);
        _test.AddEnemy("second", AffinityID.Dark);
        _test.EnterWave();
        return isEnemys ? _test.Enemy.Skills[0] : _test.Hero.Skills[^1];
    }

    private bool Hears(AbstractSkill skill, SkillTriggerType kind, IExpressionContextProvider? vs = null, string name = "", double value = 0,
        AffinityID affinity = AffinityID.Any, int gems = 0) =>
        skill.CanTrigger(_test.Battle, new(kind, _test.Battle.Formulas) { Vs = vs, EventName = name, Value = value, Affinity = affinity, LastGemCount = gems });

    [Theory]
    [InlineData("TurnBegin, EnemyCountLess(2)", false, true)]
    [InlineData("TurnBegin, EnemyCountGreaterEqual(2)", true, false)]
    [InlineData("TurnBegin, EnemyExists(affinity=Earth)", true, false)]
    [InlineData("TurnBegin, EnemyExists(affinity=Light)", false, false)]
    [InlineData("TurnBegin, HeroExists(affinity=Water)", true, true)]
    [InlineData("TurnBegin, HealthPercentLess(0.5)", false, true)]
    [InlineData("TurnBegin, IsLeader", true, true)]
    [InlineData("TurnBegin, IsLeader(false)", false, false)]
    [InlineData("TurnBegin, OnCompare(wCOUNT, operands=hCOUNT, compare=lt)", false, true)]
    public void Conditions_follow_the_battle(string triggers, bool atFirst, bool afterwards)
    {
        var skill = Begin(triggers);
        Assert.Equal(atFirst, Hears(skill, TurnBegin));
        _test.Enemy.CurrentHealthPoints = 0;
        _test.Battle.ApplyTeamHealthChange(-1500, null, null, null, null);
        Assert.Equal(afterwards, Hears(skill, TurnBegin));
    }

    [Fact]
    public void A_hero_hears_of_its_own_attacks()
    {
        var skill = Begin("HeroWillAttack");
        Assert.Equal((true, false), (Hears(skill, HeroWillAttack, _test.Hero), Hears(skill, HeroWillAttack, _test.Battle.TeamHeroes[1])));
    }

    [Fact]
    public void Skills_are_triggered_by_enemies_that_they_can_affect()
    {
        _test.AddSkill("skill", "EnemyDeath", "Event(x)");
        var skill = (BattleHeroSkill)Begin("EnemyDeath");
        skill.Skill.ApplyEnemyAffinity.Add(AffinityID.Earth);
        skill.Skill.Setup(_test.Data, "skill");
        _test.Enemy.CurrentHealthPoints = 0;
        Assert.Equal((true, false), (Hears(skill, EnemyDeath, _test.Enemy), Hears(skill, EnemyDeath, _test.Battle.Waves[0].Enemies[1])));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_skill_against_bosses_waits_for_a_wave_with_a_boss(bool hasBoss)
    {
        var skill = (BattleHeroSkill)Begin("TurnBegin");
        skill.Skill.ApplyEnemyType.Add(Content.HeroTypes.Boss);
        skill.Skill.Setup(_test.Data, "skill");
        if (hasBoss) _test.Enemy.Enemy.HeroTypeIds.Add(Content.HeroTypes.Boss);
        _test.Enemy.Enemy.Setup(_test.Data);
        Assert.Equal(hasBoss, Hears(skill, TurnBegin));
    }

    [Theory]
    [InlineData("Mission(anywhere)", true, false)]
    [InlineData("Mission(anywhere), EnemyCountLess(2)", false, false)]
    [InlineData("Mission(anywhere), TurnEnd", false, true)]
    public void An_enemy_skill_waits_for_its_mission_unless_it_has_another_event(string triggers, bool atStart, bool atTurnEnd)
    {
        var skill = Begin(triggers, isEnemys: true);
        Assert.Equal((atStart, atTurnEnd), (Hears(skill, SkillTriggerType.Mission), Hears(skill, TurnEnd)));
    }

    [Fact]
    public void An_enemys_own_death_and_those_of_others_have_separate_triggers()
    {
        var skill = Begin("SelfDeath", isEnemys: true);
        var other = _test.Battle.Waves[0].Enemies[1];
        Assert.Equal((true, false), (Hears(skill, (SkillTriggerType)EnemySkillTriggerType.SelfDeath, _test.Enemy),
            Hears(skill, (SkillTriggerType)EnemySkillTriggerType.SelfDeath, other)));
    }

    [Fact]
    public void Skills_react_to_the_activation_of_skills_of_a_type()
    {
        _test.AddEnemySkill("curse", "PlayerTurnBegin", "Event(x)").Types = ["curse"];
        var skill = Begin("EnemySkillActivated(curse)");
        var curse = new BattleEnemySkill(_test.Battle, _test.Data.EnemySkills["curse"], _test.Enemy, AbstractSkill.OwnPower, 1);
        Assert.False(Hears(skill, EnemySkillActivated));
        skill.SetTargetEnemySkill(curse);
        Assert.True(Hears(skill, EnemySkillActivated));
    }

    [Fact]
    public void A_trigger_that_refers_to_its_own_skill_is_false()
    {
        _test.AddSkill("skill", "TurnBegin", "Event(x)");
        var skill = Begin("TurnBegin, CanActivate");
        _test.Hero.ActiveSkill = (BattleHeroSkill)skill;
        Assert.False(Hears(skill, TurnBegin));
    }
}
