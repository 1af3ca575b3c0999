using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>Tests of how skills charge, fire and expire during a turn.</summary>
public sealed class SkillTurnTests : SkillBattle
{
    [Fact]
    public void A_skill_ends_with_its_last_turn_and_then_cools_down()
    {
        HeroSkill("boost", SkillTriggerType.TurnBegin, Effect(ModifyAttack, 1), Effect(ActiveTurns, 2),
            new SkillEffect(SkillEffectType.Cooldown) { Turns = new(4) });
        Begin();
        var boost = Give(Ann, "boost");
        var active = new List<bool>();
        for (var turn = 0; turn < 6; turn++)
        {
            Happen(SkillTriggerType.TurnBegin);
            active.Add(boost.Activated);
            Run(Controller.EndSkills());
        }
        Assert.Equal([true, true, false, false, true, true], active);
        Assert.Equal(2, Seen.Lines.Count(line => line == "boost:Deactivate"));
    }

    [Fact]
    public void A_match_charges_skills_of_its_affinity_and_triggers_those_that_react_to_it()
    {
        HeroSkill("match", SkillTriggerType.Match, Effect(HealGems, 10));
        HeroSkill("other", SkillTriggerType.NewGame);
        Begin();
        Ann.ChargePerGem = Ben.ChargePerGem = 0.1;
        Give(Ann, "match");
        Give(Ann, "other");
        Give(Ben, "other");
        Battle.CurrentTeamHealthPoints = 1000;
        var matcher = new BoardMatcher(TestBoard.Parse("FFFEW EWEWE"));
        matcher.PerformMatch(0, markUpgrades: false);
        Assert.Equal("team health +30, ann charge +0.3", ChangesOf(() => Run(Controller.ScoreSkills(matcher.MatchGroups[0]))));
    }

    [Fact]
    public void Every_hit_triggers_reactions_once()
    {
        HeroSkill("thorns", SkillTriggerType.EnemyDamaged, Effect(DefenseFlat, 1));
        HeroSkill("proud", SkillTriggerType.HeroDidAttack, Effect(DefenseFlat, 10));
        HeroSkill("trophy", SkillTriggerType.EnemyDeath, Effect(DefenseFlat, 100));
        FoeSkill("pins", EnemySkillTriggerType.SelfDamaged, Effect(DamageExact, 5));
        Begin();
        foreach (var id in (string[])["thorns", "proud", "trophy"]) Give(Ann, id);
        Give(Ben, "proud");
        Give(Enemies[0], "pins");
        Enemies[1].CurrentHealthPoints = 0;
        List<GamerAttackData> hits = [new() { Hero = Ann, Enemy = Enemies[0], AttackPoints = 5 }, new() { Hero = Ann, Enemy = Enemies[1], AttackPoints = 5 }];
        Assert.Equal("team health -5, shield +111", ChangesOf(() => Run(Controller.AttackSkillResponse(hits, null))));
    }

    [Theory]
    [InlineData(SkillTriggerType.AttackBegin)]
    [InlineData(SkillTriggerType.HeroWillAttack)]
    public void Heroes_attack_another_enemy_if_a_skill_has_killed_the_first_one_just_before(SkillTriggerType trigger)
    {
        HeroSkill("ambush", trigger, Effect(DamageExact, 1500));
        Begin();
        Give(Ann, "ambush");
        foreach (var hero in Battle.TeamHeroes) hero.TurnAttackPoints = 1;
        Battle.TurnAttackOrder.AddRange(Battle.TeamHeroes);
        Assert.Equal("frog1 health -1000, frog2 health -300", ChangesOf(() =>
        {
            Controller.StateMachine.Send("team");
            Frames(120);
        }));
    }

    [Fact]
    public void The_reaction_of_an_enemy_to_its_own_attack_changes_only_later_attacks()
    {
        FoeSkill("rage", EnemySkillTriggerType.SelfAttack, new SkillEffect(ModifyEnemyStat) { Value = new(0.5), EnemyStat = EnemyStat.ATK, Duration = new(5) });
        Begin();
        Give(Enemies[0], "rage");
        Assert.Equal(40, DamageOfNextAttack());
        Assert.Equal(60, DamageOfNextAttack());
    }

    [Fact]
    public void Enemies_react_to_their_own_attacks_and_the_mission_to_all()
    {
        FoeSkill("snip", EnemySkillTriggerType.SelfAttack, Effect(DamageExact, 5));
        FoeSkill("rule", EnemySkillTriggerType.SelfAttack, Effect(DamageExact, 100));
        FoeSkill("started", EnemySkillTriggerType.SelfAttack, Effect(DamageExact, 1000));
        FoeSkill("start", EnemySkillTriggerType.PlayerTurnBegin, Make(NewSkill, "started"));
        Begin();
        foreach (var enemy in Enemies) Give(enemy, "snip");
        foreach (var id in (string[])["rule", "start"]) Give(Battle.MissionProxyEnemy, id);
        Happen(SkillTriggerType.TurnBegin);
        Assert.Equal(40 + 5 + 100 + 1000, DamageOfNextAttack());
    }

    [Fact]
    public void Heroes_who_cant_fire_are_removed_from_the_queue()
    {
        HeroSkill("tap", SkillTriggerType.HeroTap, Effect(DamageExact, 10));
        HeroSkill("dull", SkillTriggerType.NewGame);
        Begin();
        (Ann.ActiveSkill, Ben.ActiveSkill, Cid.ActiveSkill) = (Give(Ann, "tap"), Give(Ben, "tap"), Give(Cid, "tap"));
        foreach (var hero in Battle.TeamHeroes) Controller.HandleHeroSkillTap(hero);
        Ann.ActiveSkill.Cooldown = Ben.ActiveSkill.Cooldown = 3;
        Assert.True(Controller.TriggerTappedHeroSkill());
        Assert.True(Controller.TapQueue.IsEmpty);
        Frames(5);
        Assert.True(Cid.ActiveSkill.Activated);
        Assert.Null(Controller.TapSkillActivationHero);
    }

    /// <summary>Lets only the first enemy attack, and returns what the team loses.</summary>
    private double DamageOfNextAttack()
    {
        foreach (var enemy in Enemies) enemy.TurnsUntilAttack = enemy == Enemies[0] ? 1 : 9;
        var health = Battle.CurrentTeamHealthPoints;
        Controller.StateMachine.Send("enemies");
        Frames(60);
        return health - Battle.CurrentTeamHealthPoints;
    }
}
