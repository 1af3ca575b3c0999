using System.Collections;
using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>Tests of skills that trigger each other, and of the limits for that.</summary>
public sealed class SkillChainTests : SkillBattle
{
    private static SkillTrigger After(SkillTriggerType what, string type) => new(what) { Skill = type };

    [Fact]
    public void Lower_priorities_run_first_and_equal_ones_in_team_order()
    {
        foreach (var (id, priority) in (IEnumerable<(string, int)>)[("a", 100), ("b", -1), ("c", 100), ("d", 0)])
            HeroSkill(id, SkillTriggerType.TurnBegin).TriggerPriority = priority;
        Begin();
        Give(Ann, "a");
        Give(Ben, "b");
        Give(Ben, "c");
        Give(Cid, "d");
        Assert.Equal(["b", "d", "a", "c"], Controller.EachSkillByPriority((_, _) => true).ConvertAll(skill => skill.SkillId));
        Ann.TurnKnockout = 1;
        Assert.Equal(["b", "d", "c"], Controller.EachSkillByPriority((_, _) => true).ConvertAll(skill => skill.SkillId));
    }

    [Fact]
    public void Reactions_run_before_or_after_the_skill_that_triggers_them()
    {
        HeroSkill("strike", SkillTriggerType.TurnBegin, Named("strike"));
        HeroSkill("before", After(SkillTriggerType.HeroSkill, "fun"), Named("before"));
        HeroSkill("after", After(SkillTriggerType.HeroSkillActivated, "fun"), Named("after"));
        FoeSkill("foe", new EnemySkillTrigger(EnemySkillTriggerType.HeroSkillActivated) { Skill = "fun" }, Named("foe"));
        Begin();
        Give(Ann, "strike");
        Give(Ben, "before");
        Give(Cid, "after");
        Give(Enemies[0], "foe");
        Happen(SkillTriggerType.TurnBegin);
        // The skill that reacts to "before" runs before "strike" itself.
        Assert.Equal("before:before, after:after, foe:foe, strike:strike", $"{Seen}");
    }

    [Theory]
    [InlineData(18, 0)]
    [InlineData(0, 2)]
    public void Endless_chains_of_reactions_are_stopped(int ofHeroes, int ofEnemies)
    {
        HeroSkill("ping", After(SkillTriggerType.HeroSkillActivated, "fun"), new SkillEffect(MultiProc), Effect(ActiveTurns, -1));
        HeroSkill("start", SkillTriggerType.TurnBegin);
        FoeSkill("pong", new EnemySkillTrigger(EnemySkillTriggerType.EnemySkillActivated) { Skill = "curse" }, new SkillEffect(MultiProc),
            Effect(ActiveTurns, -1));
        FoeSkill("begin", EnemySkillTriggerType.PlayerTurnBegin);
        Begin();
        for (var i = 0; i < ofHeroes; i++) Give(Ann, "ping");
        for (var i = 0; i < ofEnemies; i++) Give(Enemies[0], "pong");
        Give(Ben, "start");
        Give(Enemies[1], "begin");
        Happen(SkillTriggerType.TurnBegin);
        Assert.Single(Lines, line => line.StartsWith("Error") && line.Contains("answer each other without end"));
    }

    [Fact]
    public void A_skill_whose_events_trigger_each_other_ends()
    {
        HeroSkill("one", new SkillTrigger(SkillTriggerType.OnEvent) { Condition = "x" }, Named("y"), new(MultiProc));
        HeroSkill("two", new SkillTrigger(SkillTriggerType.OnEvent) { Condition = "y" }, Named("x"), new(MultiProc));
        HeroSkill("start", SkillTriggerType.TurnBegin, Named("x"));
        Begin();
        foreach (var id in (string[])["one", "two", "start"]) Give(Ann, id);
        Happen(SkillTriggerType.TurnBegin);
        Assert.Equal("start:x, one:y, two:x", $"{Seen}");
    }

    [Fact]
    public void An_enemy_killed_by_a_reaction_does_not_continue_its_skill()
    {
        FoeSkill("rage", EnemySkillTriggerType.SelfAttack, Effect(Damage, 100));
        HeroSkill("revenge", After(SkillTriggerType.EnemySkill, "curse"), Effect(DamageExact, 5000, count: 3));
        Begin();
        var rage = Give(Enemies[0], "rage");
        rage.HasEnemyTarget = true;
        Give(Ann, "revenge");
        Assert.Equal("frog1 health -1000, frog2 health -1000, frog3 health -1000", ChangesOf(() => Happen((SkillTriggerType)EnemySkillTriggerType.SelfAttack)));
        Assert.Equal("CollectDrops", Controller.ActiveStateName);
        Assert.False(rage.Activated);
    }

    [Fact]
    public void A_failing_effect_is_logged_and_the_next_one_runs()
    {
        FoeSkill("foe", EnemySkillTriggerType.PlayerTurnBegin, new SkillEffect(LoadEnemyHeroAsset) { Asset = "none" }, Effect(Damage, 7));
        Begin();
        Give(Enemies[0], "foe");
        Assert.Equal("team health -7", ChangesOf(() => Happen(SkillTriggerType.TurnBegin)));
        Assert.Single(Lines, line => line.StartsWith("Error") && line.Contains("LoadEnemyHeroAsset failed"));
    }

    [Fact]
    public void Waiting_skill_passes_keep_their_own_heroes()
    {
        var power = new Expression([new(ExprOp.ATK)]);
        HeroSkill("heal", SkillTriggerType.TurnBegin, new SkillEffect(SkillEffectType.Event) { Event = "wait" }, new(HealPlayer) { Value = power });
        Begin();
        Ben.AttackPoints = 7;
        var (slow, quick) = (Give(Ann, "heal"), Give(Ben, "heal"));
        var views = new Slow();
        Controller.AddObserver(views);
        Battle.CurrentTeamHealthPoints = 1000;
        foreach (var skill in (BattleHeroSkill[])[slow, quick])
        {
            Assert.True(skill.TryTrigger(new(SkillTriggerType.TurnBegin, Data.SharedExpressionContext)));
            Controller.StartRoutineFast(Controller.ResolveSkills([skill], true));
        }
        Assert.True(Controller.ContextContainsSkill(slow));
        Frames(3);
        // The first skill to continue isn't the last one that started.
        Assert.Equal(1100, Battle.CurrentTeamHealthPoints);
        Frames(10);
        Assert.Equal(1107, Battle.CurrentTeamHealthPoints);
        Assert.False(Controller.ContextContainsSkill(slow));
    }

    [Fact]
    public void Effects_run_once_although_the_next_pass_begins_while_they_are_shown()
    {
        HeroSkill("strike", SkillTriggerType.TurnBegin, Named("wait"), Effect(DamageExact, 100, count: 1));
        FoeSkill("bite", EnemySkillTriggerType.PlayerTurnBegin, Named("wait"), Effect(DamageExact, 10));
        Begin();
        var (strike, bite) = (Give(Ben, "strike"), Give(Enemies[0], "bite"));
        Controller.AddObserver(new Slow());
        Assert.Equal("team health -10, frog1 health -100", ChangesOf(() =>
        {
            Assert.True(strike.TryTrigger(new(SkillTriggerType.TurnBegin, Data.SharedExpressionContext)));
            Assert.True(bite.TryTrigger(new(SkillTriggerType.TurnBegin, Data.SharedExpressionContext)));
            for (var pass = 0; pass < 3; pass++)
            {
                Controller.StartRoutineFast(Controller.ResolveSkills(null, true));
                Controller.StartRoutineFast(Controller.ResolveEnemySkills(null, true));
                Frames(3);
            }
            Frames(20);
        }));
    }

    private static SkillEffect Named(string name) => new(SkillEffectType.Event) { Event = name };

    /// <summary>Takes two frames for events of Ann, and eight for all others.</summary>
    private sealed class Slow : IBattleControllerObserver
    {
        IEnumerator IBattleControllerObserver.FXSkillEvent(BattleHeroSkill skill, Dictionary<string, object?> info)
        {
            if (!Equals(info["eventname"], "wait")) yield break;
            for (var frames = skill.Owner.IsLeader ? 2 : 8; frames > 0; frames--) yield return null;
        }

        IEnumerator IBattleControllerObserver.FXEnemySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info)
        {
            if (!Equals(info["eventname"], "wait")) yield break;
            for (var frames = 8; frames > 0; frames--) yield return null;
        }
    }
}
