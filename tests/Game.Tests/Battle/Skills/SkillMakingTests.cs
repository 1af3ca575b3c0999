using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>Tests of skills that create, end or trigger others, and of their variables.</summary>
public sealed class SkillMakingTests : SkillBattle
{
    private static SkillTrigger OnEvent(string name, double weight = 0) => new(SkillTriggerType.OnEvent) { Condition = name, Value = weight };

    private static SkillEffect Named(string name) => new(SkillEffectType.Event) { Event = name };

    [Fact]
    public void A_skill_hits_every_enemy_through_child_skills()
    {
        HeroSkill("blow", SkillTriggerType.OnInstance, Effect(DamageExact, 10));
        var each = Make(NewSkill, "blow");
        each.VsEnemies = new(5);
        HeroSkill("all", SkillTriggerType.TurnBegin, each);
        Begin();
        Give(Ann, "all");
        Assert.Equal("frog1 health -10, frog2 health -10, frog3 health -10", ChangesOf(() => Happen(SkillTriggerType.TurnBegin)));
    }

    [Theory]
    [InlineData(0, 0, 2)]
    [InlineData(5, 0, 1)]
    [InlineData(1, 3, 1)]
    public void Skills_with_the_same_trigger_are_chosen_by_weight(double one, double other, int triggered)
    {
        HeroSkill("emitter", SkillTriggerType.TurnBegin, Named("x"));
        HeroSkill("one", OnEvent("x", one), Named("one"));
        HeroSkill("other", OnEvent("x", other), Named("other"));
        HeroSkill("deaf", OnEvent("X"), Named("deaf"));
        Begin();
        foreach (var id in (string[])["emitter", "one", "other", "deaf"]) Give(Ann, id);
        Happen(SkillTriggerType.TurnBegin);
        Assert.Equal(triggered, Seen.Lines.Count - 1);
        Assert.DoesNotContain("deaf", $"{Seen}");
    }

    [Theory]
    [InlineData(null, "curse1:Dispel")]
    [InlineData(2d, "curse1:Dispel, curse2:Dispel")]
    [InlineData(0d, "curse1:Dispel, curse2:Dispel, curse3:Dispel")]
    public void An_effect_removes_the_given_number_of_curses(double? count, string lifted)
    {
        var lift = Effect(DispelEnemySkills, count: count);
        lift.Skill = "curse";
        HeroSkill("lift", SkillTriggerType.TurnEnd, lift);
        foreach (var id in (string[])["curse1", "curse2", "curse3"]) FoeSkill(id, EnemySkillTriggerType.PlayerTurnBegin, Effect(ActiveTurns, -1));
        FoeSkill("other", EnemySkillTriggerType.PlayerTurnBegin, Effect(ActiveTurns, -1)).Types = ["fun"];
        Begin();
        Give(Ann, "lift");
        foreach (var (id, enemy) in (IEnumerable<(string, int)>)[("curse1", 0), ("other", 0), ("curse2", 1), ("curse3", 2)]) Give(Enemies[enemy], id);
        Happen(SkillTriggerType.TurnBegin);
        Happen(SkillTriggerType.TurnEnd);
        Assert.Equal(lifted, string.Join(", ", Seen.Lines.Where(line => line.EndsWith(":Dispel"))));
    }

    [Theory]
    [InlineData(SetVar, null, 0)]
    [InlineData(AddVar, null, 8)]
    [InlineData(AddVar, 3d, 10)]
    [InlineData(SubVar, null, 6)]
    [InlineData(ScaleVar, 2d, 14)]
    [InlineData(ClampVar, 5d, 5)]
    [InlineData(ClampVar, null, 1)]
    [InlineData(ResetVar, null, 2)]
    public void Changing_a_variable_triggers_the_skills_that_watch_it(SkillEffectType type, double? value, double now)
    {
        Data.ExpressionVars["rage"] = new("rage", ExprVarType.Hero) { DefaultValueExpression = new([new(ExprOp.Constant) { Constant = 2 }]) };
        var change = Effect(type, value);
        change.ExprVar = "rage";
        HeroSkill("change", SkillTriggerType.TurnEnd, change);
        HeroSkill("watcher", SkillTriggerType.TurnBegin, new SkillEffect(WatchVar) { ExprVar = "rage" }, Effect(ActiveTurns, -1));
        Begin();
        Ann.SetVar("rage", 7);
        Give(Ann, "change");
        Give(Ann, "watcher");
        Happen(SkillTriggerType.TurnBegin);
        Happen(SkillTriggerType.TurnEnd);
        Assert.Equal(now, Ann.GetVar("rage"));
        Assert.Equal($"watcher:{type}", $"{Seen}");
    }

    [Fact]
    public void Summoned_enemies_fill_the_formation_and_trigger_skills()
    {
        HeroSkill("call", SkillTriggerType.TurnBegin, new SkillEffect(SpawnEnemy) { Enemy = "frog", Formation = "five", Count = new(9) });
        HeroSkill("greet", SkillTriggerType.EnemyBirth, Effect(DefenseFlat, 1));
        Begin();
        Give(Ann, "call");
        Give(Ann, "greet");
        Assert.Equal("shield +1", ChangesOf(() => Happen(SkillTriggerType.TurnBegin)));
        Assert.Equal(5, Enemies.Count);
        Assert.Contains("spawned 2", Seen.Lines);
    }
}
