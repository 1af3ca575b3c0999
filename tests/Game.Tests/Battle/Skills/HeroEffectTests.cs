using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>
/// Tests of hero skill effects. Ann has 100 attack and 50 recovery; the team has lost 1500 of 3000 health.
/// </summary>
public sealed class HeroEffectTests : SkillBattle
{
    [Theory]
    // Without a selected enemy, the first one with the most health is hit.
    [InlineData(Damage, 99.7, null, "frog1 health -99")]
    [InlineData(Damage, 100, 2.5, "frog1 health -100, frog2 health -100")]
    [InlineData(DamageExact, 2000, 2, "frog1 health -1000, frog2 health -1000")]
    [InlineData(DamageSingleFlat, 10, null, "frog1 health -10")]
    [InlineData(DamageMultipleFlat, 10, null, "frog1 health -10, frog2 health -10, frog3 health -10")]
    [InlineData(DamageSingleAttackPercent, 1.5, null, "frog1 health -150")]
    [InlineData(DamageSingleHealthPercentPierce, 0.25, null, "frog1 health -250")]
    [InlineData(DamageSingleHPPercent, 0.1, null, "frog1 health -100")]
    [InlineData(DamageMultipleRCVPercentPierce, 2, null, "frog1 health -100, frog2 health -100, frog3 health -100")]
    [InlineData(DamageSingleGemsFlat, 10, null, "frog1 health -40")]
    [InlineData(HealPlayer, 10.9, null, "team health +10")]
    [InlineData(HealFlat, -0.5, null, "team health -1")]
    [InlineData(HealPlayerPercent, 0.1, null, "team health +300")]
    [InlineData(HealHeroPercent, 0.5, null, "team health +25")]
    [InlineData(HealAttackPercent, 0.5, null, "team health +100")]
    [InlineData(HealGems, 2.625, null, "team health +10")]
    [InlineData(DefenseFlat, 98.5, null, "shield +98")]
    [InlineData(TurnIncreaseSingle, 2.5, null, "frog1 turns +2")]
    [InlineData(TurnIncreaseMultiple, -3, null, "frog1 turns -1, frog2 turns -1, frog3 turns -1")]
    [InlineData(ModifyAttack, 0.5, null, "ann attack +50")]
    [InlineData(ModifyHeroesRecoveryPercent, 1, null, "ann recovery +50, ben recovery +50, cid recovery +50")]
    [InlineData(Assassinate, null, 0, "frog2 health -1000")]
    [InlineData(Assassinate, null, 3, "frog1 health -1000, frog2 health -1000, frog3 health -1000")]
    [InlineData(FilterGems, 1, null, "")]
    public void An_effect_changes_the_battle(SkillEffectType type, object? value, object? count, string changes)
    {
        HeroSkill("skill", SkillTriggerType.TeamDamageDealt, Effect(type, Number(value), Number(count)));
        Begin();
        var skill = Give(Ann, "skill");
        skill.SetGemCount(4);
        Battle.CurrentTeamHealthPoints -= 1500;
        Assert.Equal(changes, ChangesOf(() => Happen(SkillTriggerType.TeamDamageDealt, value: 200)));
    }

    [Fact]
    public void A_skill_for_one_enemy_hits_only_the_selected_one()
    {
        HeroSkill("skill", SkillTriggerType.TeamDamageDealt, Effect(DamageSingleFlat, 10));
        Begin();
        Give(Ann, "skill");
        Battle.SelectedEnemy = Enemies[1];
        Assert.Equal("frog2 health -10", ChangesOf(() => Happen(SkillTriggerType.TeamDamageDealt, value: 200)));
    }

    private static double? Number(object? given) => given is null ? null : Convert.ToDouble(given);
}
