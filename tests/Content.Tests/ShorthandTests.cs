using QV.Config;
using QV.Content;

namespace QV.Tests;

public class ShorthandTests
{
    [Fact]
    public void Triggers_are_written_in_a_row()
    {
        var triggers = Shorthand.Triggers(
            "TurnEnd, HealthPercentLess(0.33), Match(value=5, affinity=Fire), OnPhase(PlayerReady, CollectDrops), OnCompare(COMBO, (1 + 1), compare=gte)");
        Assert.Equal([SkillTriggerType.TurnEnd, SkillTriggerType.HealthPercentLess, SkillTriggerType.Match, SkillTriggerType.OnPhase,
            SkillTriggerType.OnCompare], triggers.Select(trigger => trigger.Type));
        Assert.Equal(0.33, triggers[1].ExThreshold.Evaluated);
        Assert.Equal((5, AffinityID.Fire), (triggers[2].Value, triggers[2].Affinity));
        Assert.Equal(["PlayerReady", "CollectDrops"], triggers[3].Phases!);
        Assert.Equal((2, ComparisonType.gte), (triggers[4].Operands!.Count, triggers[4].Compare));
        Assert.Empty(Shorthand.EnemyTriggers(""));
    }

    [Fact]
    public void The_main_argument_of_an_effect_needs_no_name()
    {
        var damage = Shorthand.Effect("Damage(2 * (3 + 4), count=-1)");
        Assert.Equal((14, -1), (damage.Value!.Evaluated, damage.Count!.Evaluated));
        var heal = Shorthand.Effect("HealPlayer(5)");
        Assert.Equal(5, heal.Value!.Evaluated);
        Assert.Equal(("rage", HeroStat.CPG), (Shorthand.Effect("AddVar(rage, value=1)").ExprVar, Shorthand.Effect("SetHeroStat(CPG)").HeroStat));
    }

    [Theory]
    [InlineData("Damege(1)", "there is no Damege; did you mean Damage?")]
    [InlineData("Damage(1, cuont=2)", "Damage can't take cuont; did you mean count?")]
    [InlineData("Damage(1, Value=2)", "Damage takes one value alone")]
    [InlineData("GemPetrify(2)", "GemPetrify has to be told what 2 is")]
    [InlineData("PlaceGem(1, affinity=Fier)", "there is no AffinityID Fier; did you mean Fire?")]
    [InlineData("Damage(1", "\"Damage(1\" is not a word with its brackets")]
    public void An_invalid_effect_is_reported(string text, string problem) =>
        Assert.Equal(problem, Assert.Throws<FormatException>(() => Shorthand.Effect(text)).Message);
}
