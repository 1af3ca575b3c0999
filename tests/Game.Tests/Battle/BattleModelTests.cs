using QV.Config;
using QV.Protocol.Battle;

namespace QV.Tests;

public class BattleModelTests
{
    [Fact]
    public void A_battle_is_made_of_the_servers_answer_and_the_players_team()
    {
        using var test = new TestBattle();
        test.AddGameHeroes(level: 9, "r2_fire_warden", "r1_earth_nomad", "r4_light_duellist");
        test.AddWave("teapot_frog", "stove_boxer");
        test.AddWave("paper_dragon");
        var battle = test.Battle;

        Assert.Equal(["r2_fire_warden", "r1_earth_nomad", "r4_light_duellist"], battle.TeamHeroes.Select(hero => hero.ConfigHero!.HeroId));
        Assert.True(battle.IsLeader(battle.TeamHeroes[0]));
        Assert.Equal("r2_fire_warden_active", battle.TeamHeroes[0].ActiveSkill!.SkillId);
        // Only the leader's leader skill counts.
        Assert.Equal([true, false, false], battle.TeamHeroes.Select(hero => hero.Skills.Exists(skill => skill.Leadership)));

        Assert.Equal(["teapot_frog stove_boxer", "paper_dragon"],
            battle.Waves.Select(wave => string.Join(' ', wave.Enemies.Select(enemy => enemy.Enemy.EnemyId))));
        Assert.Equal((null, battle.Waves[0]), (battle.CurrentWave, battle.NextWave));
        Assert.All(battle.Waves.SelectMany(wave => wave.Enemies), enemy => Assert.Equal((battle, 1), (enemy.Battle, enemy.PercentHealth)));
        Assert.Equal(BattleContinueType.Standard, test.Model.ContinueTracker!.ContinueType);
        Assert.Equal(battle.MaxTeamHealthPoints, battle.CurrentTeamHealthPoints);
    }

    [Fact]
    public void Health_skills_of_the_leader_raise_the_health_of_their_targets()
    {
        using var test = new TestBattle();
        test.AddSkill("lead", "Leadership", "ModifyHeroesHealth(0.5)").ApplyHeroAffinity = [AffinityID.Fire];
        test.AddSkill("bonus", "Always", "ModifyHealthFlat(70)");
        test.AddHero("leader", AffinityID.Fire, health: 1000, skills: ["none", "bonus"]).LeaderSkillId = "lead";
        test.AddHero("other", AffinityID.Water, health: 1000);
        test.AddEnemy("foe");
        Assert.Equal((2500, 70, 2570), (test.Battle.BaseTeamHealthPoints, test.Battle.BonusTeamHealthPoints, test.Battle.MaxTeamHealthPoints));
    }

    [Fact]
    public void Gear_works_for_the_whole_team_with_its_own_power()
    {
        using var test = new TestBattle();
        test.AddSkill("shine", "TurnEnd", "HealPlayer(POW)");
        test.AddSkill("roll", "HeroTap, ChargePercentGreaterEqual(1)", "Damage(POW)");
        test.AddRelic("lamp", EquipType.Relic, power: 12, "shine");
        test.AddRelic("die", EquipType.Gambit, power: 30, "roll");
        test.AddRelic("elsewhere", EquipType.Relic, power: 5, "shine").GearSituationId = "raids";
        test.Data.GearSituations["raids"] = QV.Content.Members.Complete(new GearSituation { GearSituationId = "raids", SituationIds = ["raid"] });
        test.AddHero("hero");
        test.AddEnemy("foe");

        var lamp = Assert.Single(test.Battle.MissionProxyHero.Skills);
        Assert.Equal(("shine", 12, test.Battle.MissionProxyHero, "lamp"), (lamp.SkillId, lamp.Power, lamp.Owner, lamp.Relic!.RelicId));
        var die = Assert.Single(test.Battle.TeamGambits);
        Assert.Equal(("roll", 30), (die.ActiveSkill!.SkillId, die.ActiveSkill.Power));
        Assert.Equal([test.Hero, test.Battle.MissionProxyHero, die], test.Battle.GetTeamHeroes(ignoreKOd: true, includeProxy: true));
    }

    [Fact]
    public void Enemies_that_skills_may_summon_are_listed_from_the_start()
    {
        using var test = new TestBattle();
        test.AddHero("hero");
        test.AddEnemySkill("call_b", "TurnEnd", "SubSkill(call)");
        test.AddEnemySkill("call", "OnInstance", "SpawnEnemy(enemy=b)", "SubSkill(call)");
        test.AddEnemySkill("call_a", "TurnEnd", "SpawnEnemy(enemy=a)");
        test.AddEnemy("b", skills: "call_a");
        test.AddEnemy("a", skills: "call_b");
        Assert.Equal(["a", "b"], test.Battle.SkillEnemies.Keys.Order());
    }

    [Fact]
    public void Skills_that_are_not_in_the_configuration_stop_the_battle_before_it_begins()
    {
        using var test = new TestBattle();
        test.AddSkill("maker", "TurnEnd", "NewSkill(missing)");
        test.AddHero("hero", skills: ["none", "maker"]);
        test.AddEnemy("foe");
        Assert.Throws<KeyNotFoundException>(() => test.Battle);
        // The battle's formula context is removed.
        Assert.Equal(0, test.Data.SharedExpressionContext[ExprOp.hCOUNT]);
    }

    // --- The team's health

    [Theory]
    [InlineData(-301, 700)]
    [InlineData(-900, 251)]
    [InlineData(+50, 1001)]
    public void A_skill_can_keep_the_team_alive(double change, double left)
    {
        using var test = new TestBattle();
        test.AddSkill("stand", "TurnBegin", "MinimumHealthPercent(0.25)");
        test.AddHero("hero", health: 1001, skills: ["none", "stand"]);
        test.AddEnemy("foe");
        test.AddWave("foe");
        test.EnterWave();
        Assert.True(test.Hero.Skills.Single(skill => skill.SkillId == "stand").TryTrigger(new(SkillTriggerType.TurnBegin, test.Battle.Formulas)));
        test.Battle.ApplyTeamHealthChange(change, null, null, null, null);
        Assert.Equal(left, test.Battle.CurrentTeamHealthPoints);
    }

    [Fact]
    public void The_team_cant_be_defeated_after_the_last_enemy()
    {
        using var test = new TestBattle();
        test.AddHero("hero");
        test.AddEnemy("foe");
        var battle = test.EnterWave().Battle;
        battle.ApplyTeamHealthChange(-5000, null, null, null, null);
        Assert.Equal(0, battle.CurrentTeamHealthPoints);

        battle.ResetHPToMax();
        test.Enemy.CurrentHealthPoints = 0;
        battle.ApplyTeamHealthChange(-5000, null, null, null, null);
        Assert.Equal(1, battle.CurrentTeamHealthPoints);

        // A practice battle leaves the last wave when it is won.
        var warnings = new List<string>();
        test.World.Log.Written += (_, text) => warnings.Add(text);
        battle.CurrentWaveIdx = 1;
        Assert.Empty(warnings);
        battle.ApplyTeamHealthChange(-5000, null, null, null, null);
        Assert.Equal((1, battle.Waves[0]), (battle.CurrentTeamHealthPoints, battle.CurrentWave));
    }

    [Theory]
    [InlineData(2.5, 301, 752)]
    [InlineData(2.5, 303, 758)]
    public void The_most_health_is_a_whole_number(double powerAttack, int health, double expected)
    {
        using var test = new TestBattle();
        test.AddHero("hero", health: health);
        test.AddEnemy("foe");
        test.Battle.SetPowerAttackMultiplier(powerAttack);
        Assert.Equal(expected, test.Battle.MaxTeamHealthPoints);
    }

    // --- Queries

    [Fact]
    public void Effects_choose_heroes_by_number_and_leave_out_the_knocked_out()
    {
        using var test = new TestBattle();
        foreach (var id in new[] { "a", "b", "c", "d" }) test.AddHero(id);
        test.AddEnemy("foe");
        var (battle, effect) = (test.Battle, new SkillEffect(SkillEffectType.HealPlayer));
        battle.TeamHeroes[3].TurnKnockout = 1;
        var skill = test.Hero.ActiveSkill!;
        test.Hero.ActiveSkill!.Skill.SkillEffects!.Add(effect);
        Assert.Equal([test.Hero], battle.GetHeroCandidatesForSkill(effect, skill, 0, allowKO: false));
        Assert.Equal((2, 3, 4), (Count(2, false), Count(-1, false), Count(9, true)));

        int Count(int count, bool allowKO) => battle.GetHeroCandidatesForSkill(effect, skill, count, allowKO).Distinct().Count();
    }

    [Fact]
    public void The_teams_recovery_follows_its_heroes()
    {
        using var test = new TestBattle();
        test.AddSkill("tonic", "TurnBegin", "ModifyHeroStat(herostat=RCV, value=1)");
        test.AddHero("a", recovery: 50, skills: ["none", "tonic"]);
        test.AddHero("b", recovery: 30);
        test.AddEnemy("foe");
        var battle = test.Battle;
        Assert.Equal(80, battle.RCVForTeam());
        var tonic = battle.TeamHeroes[0].Skills.Single(skill => skill.SkillId == "tonic");
        tonic.TryTrigger(new(SkillTriggerType.TurnBegin, battle.Formulas));
        Assert.Equal(130, battle.RCVForTeam());
        battle.TeamHeroes[1].TurnKnockout = 1;
        Assert.Equal(100, battle.RCVForTeam());
        battle.DecrementKO();
        Assert.Equal(130, battle.RCVForTeam());
    }
}
