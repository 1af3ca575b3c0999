using QV.Config;
using static QV.Config.SkillEffectType;

namespace QV.Content;

/// <summary>
/// What skills do. Numbers are formulas, in which LVL counts from 0. Texts show them by place and member: a strike's factor
/// is {0.multiply}, a bonus {0.amount:%}, all other amounts are {0}.
/// </summary>
public static class Effects
{
    /// <summary>No formation has more enemies.</summary>
    private const string Everybody = "5";

    private const string WholeBoard = "35", Row = "7";

    // --- Against enemies

    public static SkillEffect Strike(string times) => new(Damage) { Value = Of($"ATK * ({times})"), Multiply = Of(times) };

    /// <summary>Armour and a strong affinity don't help against it.</summary>
    public static SkillEffect Pierce(string times) => new(DamagePierce) { Value = Of($"ATK * ({times})"), Multiply = Of(times) };

    public static SkillEffect To(this SkillEffect effect, int targets)
    {
        effect.Count = Of($"{targets}");
        return effect;
    }

    public static SkillEffect ToAll(this SkillEffect effect)
    {
        effect.Count = Of(Everybody);
        return effect;
    }

    /// <summary>Puts an enemy's next attack off; below 0 it comes sooner.</summary>
    public static SkillEffect DelayOne(string turns) => new(TurnIncreaseSingle) { Value = Of(turns) };

    public static SkillEffect DelayAll(string turns) => new(TurnIncreaseMultiple) { Value = Of(turns) };

    public static SkillEffect Lift(string skillType) => new(DispelEnemySkills) { Skill = skillType };

    // --- For the team

    /// <param name="times">Of the hero's recovery.</param>
    public static SkillEffect Mend(string times) => new(HealPlayer) { Value = Of($"RCV * ({times})"), Multiply = Of(times) };

    /// <param name="share">Of the health that the team has at most.</param>
    public static SkillEffect MendShare(string share) => new(HealPlayer) { Value = Of($"pMHP * {share}"), Amount = Of(share) };

    /// <summary>Takes blows before the team does.</summary>
    /// <param name="times">Of the hero's health.</param>
    public static SkillEffect Wall(string times) => new(DefenseFlat) { Value = Of($"HP * ({times})"), Multiply = Of(times) };

    /// <param name="share">Of the damage that doesn't arrive.</param>
    public static SkillEffect Cover(string share) => new(DefensePercent) { Value = Of(share) };

    public static SkillEffect TeamAttack(string bonus) => new(AllTeamPercent) { Value = Of($"1 + {bonus}"), Amount = Of(bonus) };

    public static SkillEffect OwnAttack(string bonus) => new(AllSelfPercent) { Value = Of($"1 + {bonus}"), Amount = Of(bonus) };

    public static SkillEffect TeamHealth(string bonus) => new(ModifyHeroesHealth) { Value = Of(bonus) };

    public static SkillEffect TeamRecovery(string bonus) => new(ModifyHeroesRecoveryPercent) { Value = Of(bonus) };

    // --- On the board

    public static SkillEffect Turn(string gems, AffinityID to) => new(PlaceGem) { Count = Of(gems), Affinity = to };

    public static SkillEffect TurnAll(AffinityID from, AffinityID to) => new(PlaceGem) { Count = Of(WholeBoard), Source = from, Affinity = to };

    /// <summary>Makes power gems.</summary>
    public static SkillEffect Gild(string gems, AffinityID affinity) => new(ConvertGem) { Count = Of(gems), Value = Of("1"), Affinity = affinity };

    public static SkillEffect Clear(string gems) => new(DestroyGems) { Count = Of(gems) };

    public static SkillEffect ClearRow(TargetPattern row) => new(DestroyGems) { Count = Of(Row), Pattern = row };

    // --- In time

    /// <summary>The skill stays: what it does at once comes again each turn, what it changes stays changed.</summary>
    public static SkillEffect Lasts(int turns) => new(ActiveTurns) { Turns = Of($"{turns}") };

    /// <summary>To the end of the battle.</summary>
    public static SkillEffect Stays() => Lasts(-1);

    /// <summary>It can't be used again for so long.</summary>
    public static SkillEffect Rests(int turns) => new(Cooldown) { Turns = Of($"{turns}") };

    /// <param name="status">Of those in pictures/icons/status; seen while the skill stays.</param>
    public static SkillEffect Shows(string status) => new(BattleIcon) { Sprite = $"pictures/icons/status/{status}" };

    /// <summary>
    /// Another skill that lives on its own. What is to be done once and what is to last don't go together in one: while a
    /// skill lasts, its blows come again each turn.
    /// </summary>
    /// <param name="times">For texts: what the other skill does.</param>
    public static SkillEffect Starts(string skill, int turns, string times) => new(NewSkill) { Skillids = [skill], Duration = Of($"{turns}"), Multiply = Of(times) };

    /// <summary>The same, once for every enemy.</summary>
    public static SkillEffect OnEachEnemy(this SkillEffect effect)
    {
        effect.VsEnemies = Of(Everybody);
        return effect;
    }

    // --- Numbers that stay between one use and the next

    public static SkillEffect Adds(string variable, string value) => new(AddVar) { ExprVar = variable, Value = Of(value) };

    public static SkillEffect Limits(string variable, string most) => new(ClampVar) { ExprVar = variable, Value = Of(most) };

    // --- What enemies do

    public static SkillEffect MendEnemies(string share) => new(HealEnemy) { Value = Of($"tMHP * {share}"), Amount = Of(share) };

    /// <summary>Its own, or that of the enemy for whom a hero has made the skill.</summary>
    public static SkillEffect EnemyAttack(string bonus) => new(ModifyEnemyStat) { EnemyStat = EnemyStat.ATK, Value = Of(bonus) };

    /// <summary>Makes heroes notice a skill that does nothing to them, such as an enemy's armour. Without it they strike as if it weren't there.</summary>
    public static SkillEffect Felt() => new(SkillEffectType.Event) { Event = "Felt" };

    /// <param name="share">Of the damage that doesn't arrive.</param>
    public static SkillEffect Armour(string share) => new(DefensePercent) { Value = Of($"1 - {share}"), Amount = Of(share) };

    public static SkillEffect Discharge(string share) => new(DischargeHero) { Value = Of(share) };

    public static SkillEffect KnockOut(int turns) => new(KnockoutHero) { Duration = Of($"{turns}") };

    public static SkillEffect Poison(string gems, string times) => new(GemPoison) { Count = Of(gems), Value = Of($"ATK * ({times})") };

    public static SkillEffect Petrify(string gems) => new(GemPetrify) { Count = Of(gems) };

    private static Expression Of(string formula) => Formula.Parse(formula);
}
