using QV.Config;

namespace QV.Tests;

public class BattleStatTests
{
    [Theory]
    // Bonuses are summed, reductions and stackers multiplied, and fixed amounts added last.
    [InlineData(175, "0.5 0 1", "0.25 0 1")]
    [InlineData(25, "-0.5 0 1", "-0.5 0 1")]
    [InlineData(7, "-1.5 7 1", "0.5 0 1")]
    [InlineData(600, "0 0 2", "0 0 3")]
    [InlineData(160, "0.5 10 9")]
    public void Modifiers_change_a_stat_while_their_skill_is_active(double expected, params string[] modifiers)
    {
        using var test = new TestBattle();
        test.AddSkill("boost", "TurnBegin", "Status(on)");
        test.AddHero("hero", attack: 100, skills: ["none", "boost"]);
        test.AddEnemy("foe", attack: 100);
        var skill = test.Battle.TeamHeroes[0].Skills.Single(skill => skill.SkillId == "boost");
        skill.TryTrigger(new(SkillTriggerType.TurnBegin, test.Battle.Formulas));
        foreach (var modifier in modifiers.Select(text => text.Split(' ').Select(double.Parse).ToArray()))
        {
            test.Hero.AddModifier(skill, HeroStat.ATK, modifier[0], modifier[1], modifier[2], null);
            test.Enemy.AddModifier(skill, EnemyStat.ATK, modifier[0], modifier[1], modifier[2]);
        }
        Assert.Equal((expected, expected), (test.Hero.AttackPoints, test.Enemy.AttackPoints));

        skill.Reset();
        Assert.Equal((100, 100), (test.Hero.AttackPoints, test.Enemy.AttackPoints));
        // Each modifier is removed only once, whichever stat is read next.
        Assert.Equal(50, test.Hero.HealthRecoveryPoints);
        Assert.Equal(modifiers.Length, test.Ledger.Count(entry => entry.HeroStatModified is { Unmodify: true }));
        Assert.Equal(modifiers.Length, test.Ledger.Count(entry => entry.EnemyStatModified is { Unmodify: true }));
    }

    [Fact]
    public void Set_stats_are_rounded_to_even_and_the_ledger_keeps_the_requested_values()
    {
        using var test = new TestBattle();
        test.AddHero("hero");
        test.AddEnemy("foe");
        test.Hero.SetHeroStat(null, HeroStat.ATK, 10.5, null);
        test.Hero.SetHeroStat(null, HeroStat.RES, 0.5, null);
        test.Enemy.SetEnemyStat(null, EnemyStat.DEF, 11.5, null);
        Assert.Equal((10, 0.5, 1, 12), (test.Hero.AttackPoints, test.Hero.Resistance, test.Hero.UnmodifiedStat(HeroStat.RES), test.Enemy.Defense));
        Assert.Equal([10.5, 0.5], test.Ledger.Where(entry => entry.HeroStatSet is not null).Select(entry => entry.HeroStatSet!.DirectValue));
        Assert.Equal(11.5, Assert.Single(test.Ledger, entry => entry.EnemyStatSet is not null).EnemyStatSet!.DirectValue);
    }

    [Fact]
    public void Formulas_reach_the_charge_and_the_knock_out_of_a_hero()
    {
        using var test = new TestBattle();
        test.AddSkill("cast", "HeroTap, ChargePercentGreaterEqual(1)", "Damage(1)");
        test.AddHero("hero", skills: "cast");
        test.AddEnemy("foe");
        test.Hero.SetVar("charge", 0.4);
        test.Hero.SetVar("cooldown", 2.5);
        test.Hero.SetVar("knockout", 3);
        Assert.Equal((0.4, 2, 3, true), (test.Hero.ActiveSkill!.CurrentCharge, test.Hero.ActiveSkill.Cooldown, test.Hero.GetVar("knockout"), test.Hero.IsKOd));
        Assert.Equal((0, 0), (test.Hero.GetVar("unknown"), test.Hero.TryGetValue(ExprOp.GEMS, out var value) ? -1 : value));
    }
}
