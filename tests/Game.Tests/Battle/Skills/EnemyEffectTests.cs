using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Tests;

/// <summary>
/// Tests of enemy skill effects. The frogs have 40 attack and have lost 500 of 1000 health; the heroes' skills are
/// charged.
/// </summary>
public sealed class EnemyEffectTests : SkillBattle
{
    [Theory]
    [InlineData(Damage, 37.6, null, "team health -38")]
    [InlineData(DamageExact, 37.6, null, "team health -37.6")]
    [InlineData(DamageSingleAttackPercent, 0.5, null, "team health -20")]
    [InlineData(DamageSingleHealthPercent, 0.1, null, "team health -300")]
    [InlineData(DamageSingleHPPercent, 0.1, null, "team health -50")]
    [InlineData(DamageMultipleFlat, 100, null, "")]
    [InlineData(HealFlat, 100, null, "frog1 health +100")]
    [InlineData(HealEnemyPercent, 0.101, 5, "frog1 health +50, frog2 health +50, frog3 health +50")]
    [InlineData(HealEnemyFlat, 900, 5, "frog1 health +500, frog2 health +500, frog3 health +500")]
    [InlineData(DischargeHero, 0.25, 6, "ann charge -0.2, ben charge -0.2, cid charge -0.2")]
    [InlineData(KnockoutHero, null, 0, "ben knockout +2")]
    [InlineData(KnockoutEx, null, -1, "ann knockout +2, ben knockout +2, cid knockout +2")]
    [InlineData(TurnIncreaseMultiple, 1, null, "frog1 turns +1, frog2 turns +1, frog3 turns +1")]
    [InlineData(DefenseFlat, 10, null, "")]
    [InlineData(ModifyEnemyStat, 0.5, null, "frog1 attack +20")]
    public void An_effect_changes_the_battle(SkillEffectType type, object? value, object? count, string changes)
    {
        var effect = Effect(type, Number(value), Number(count));
        (effect.Duration, effect.EnemyStat) = (new(2), EnemyStat.ATK);
        FoeSkill("skill", EnemySkillTriggerType.SelfAttack, effect);
        HeroSkill("charged", SkillTriggerType.NewGame);
        Begin();
        Give(Enemies[0], "skill");
        foreach (var hero in Battle.TeamHeroes) Give(hero, "charged").SetCharge(0.8);
        foreach (var enemy in Enemies) enemy.CurrentHealthPoints = 500;
        Assert.Equal(changes, ChangesOf(() => Happen((SkillTriggerType)EnemySkillTriggerType.SelfAttack)));
    }

    [Theory]
    [InlineData(30, 50, 0, "team health -20, shield -30")]
    [InlineData(80, 50, 0, "shield -50")]
    [InlineData(0, 14, 0.25, "team health -10")]
    [InlineData(4, 14, 0.25, "team health -6, shield -4")]
    public void Skills_and_the_shield_reduce_damage(double shield, double damage, double mitigated, string changes)
    {
        HeroSkill("cover", SkillTriggerType.TurnBegin, Effect(DefensePercent, mitigated), Effect(ActiveTurns, 3));
        FoeSkill("blow", EnemySkillTriggerType.SelfAttack, Effect(Damage, damage));
        Begin();
        Give(Ann, "cover");
        Give(Enemies[0], "blow");
        Happen(SkillTriggerType.TurnBegin);
        Battle.CurrentTeamShieldPoints = shield;
        Assert.Equal(changes, ChangesOf(() => Happen((SkillTriggerType)EnemySkillTriggerType.SelfAttack)));
    }

    [Theory]
    [InlineData(0.5, "team health -25")]
    [InlineData(0, "team health -50")]
    [InlineData(-1, "team health -50")]
    public void Only_a_positive_resistance_changes_the_damage_by_a_skill(double resistance, string changes)
    {
        FoeSkill("blow", EnemySkillTriggerType.SelfAttack, Effect(Damage, 50));
        Begin();
        Give(Enemies[0], "blow");
        foreach (var hero in Battle.TeamHeroes) hero.Resistance = resistance;
        Assert.Equal(changes, ChangesOf(() => Happen((SkillTriggerType)EnemySkillTriggerType.SelfAttack)));
    }

    /// <param name="count">0 for all skills.</param>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    public void An_enemy_dispels_some_or_all_skills_of_a_type(int count, int left)
    {
        HeroSkill("cover", SkillTriggerType.TurnBegin, Effect(DefensePercent, 0.5), Effect(ActiveTurns, 3));
        var dispel = Effect(DispelPlayerSkills, count: count);
        dispel.Skill = "fun";
        FoeSkill("dispel", EnemySkillTriggerType.SelfAttack, dispel);
        Begin();
        BattleHeroSkill[] covers = [Give(Ann, "cover"), Give(Ben, "cover")];
        Give(Enemies[0], "dispel");
        Happen(SkillTriggerType.TurnBegin);
        Happen((SkillTriggerType)EnemySkillTriggerType.SelfAttack);
        Assert.Equal(left, covers.Count(static cover => cover.Activated));
    }

    private static double? Number(object? given) => given is null ? null : Convert.ToDouble(given);
}
