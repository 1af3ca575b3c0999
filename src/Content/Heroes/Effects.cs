using QV.Config;
using static QV.Content.Shorthand;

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

    public static SkillEffect Strike(string times) => Effect($"Damage(ATK * ({times}), multiply={times})");

    /// <summary>Armour and a strong affinity don't help against it.</summary>
    public static SkillEffect Pierce(string times) => Effect($"DamagePierce(ATK * ({times}), multiply={times})");

    public static SkillEffect To(this SkillEffect effect, int targets)
    {
        effect.Count = Formula.Parse($"{targets}");
        return effect;
    }

    public static SkillEffect ToAll(this SkillEffect effect)
    {
        effect.Count = Formula.Parse(Everybody);
        return effect;
    }

    /// <summary>Puts an enemy's next attack off; below 0 it comes sooner.</summary>
    public static SkillEffect DelayOne(string turns) => Effect($"TurnIncreaseSingle({turns})");

    public static SkillEffect DelayAll(string turns) => Effect($"TurnIncreaseMultiple({turns})");

    public static SkillEffect Lift(string skillType) => Effect($"DispelEnemySkills({skillType})");

    // --- For the team

    /// <param name="times">Of the hero's recovery.</param>
    public static SkillEffect Mend(string times) => Effect($"HealPlayer(RCV * ({times}), multiply={times})");

    /// <param name="share">Of the health that the team has at most.</param>
    public static SkillEffect MendShare(string share) => Effect($"HealPlayer(pMHP * {share}, amount={share})");

    /// <summary>Takes blows before the team does.</summary>
    /// <param name="times">Of the hero's health.</param>
    public static SkillEffect Wall(string times) => Effect($"DefenseFlat(HP * ({times}), multiply={times})");

    /// <param name="share">Of the damage that doesn't arrive.</param>
    public static SkillEffect Cover(string share) => Effect($"DefensePercent({share})");

    public static SkillEffect TeamAttack(string bonus) => Effect($"AllTeamPercent(1 + {bonus}, amount={bonus})");

    public static SkillEffect OwnAttack(string bonus) => Effect($"AllSelfPercent(1 + {bonus}, amount={bonus})");

    public static SkillEffect TeamHealth(string bonus) => Effect($"ModifyHeroesHealth({bonus})");

    public static SkillEffect TeamRecovery(string bonus) => Effect($"ModifyHeroesRecoveryPercent({bonus})");

    // --- On the board

    public static SkillEffect Turn(string gems, AffinityID to) => Effect($"PlaceGem({gems}, affinity={to})");

    public static SkillEffect TurnAll(AffinityID from, AffinityID to) => Effect($"PlaceGem({WholeBoard}, source={from}, affinity={to})");

    /// <summary>Makes power gems.</summary>
    public static SkillEffect Gild(string gems, AffinityID affinity) => Effect($"ConvertGem({gems}, value=1, affinity={affinity})");

    public static SkillEffect Clear(string gems) => Effect($"DestroyGems({gems})");

    public static SkillEffect ClearRow(TargetPattern row) => Effect($"DestroyGems({Row}, pattern={row})");

    // --- In time

    /// <summary>The skill stays: what it does at once comes again each turn, what it changes stays changed.</summary>
    public static SkillEffect Lasts(int turns) => Effect($"ActiveTurns({turns})");

    /// <summary>To the end of the battle.</summary>
    public static SkillEffect Stays() => Lasts(-1);

    /// <summary>It can't be used again for so long.</summary>
    public static SkillEffect Rests(int turns) => Effect($"Cooldown({turns})");

    /// <param name="status">Of those in pictures/icons/status; seen while the skill stays.</param>
    public static SkillEffect Shows(string status) => Effect($"BattleIcon(pictures/icons/status/{status})");

    /// <summary>
    /// Another skill that lives on its own. What is to be done once and what is to last don't go together in one: while a
    /// skill lasts, its blows come again each turn.
    /// </summary>
    /// <param name="times">For texts: what the other skill does.</param>
    public static SkillEffect Starts(string skill, int turns, string times) => Effect($"NewSkill({skill}, duration={turns}, multiply={times})");

    /// <summary>The same, once for every enemy.</summary>
    public static SkillEffect OnEachEnemy(this SkillEffect effect)
    {
        effect.VsEnemies = Formula.Parse(Everybody);
        return effect;
    }

    // --- Numbers that stay between one use and the next

    public static SkillEffect Adds(string variable, string value) => Effect($"AddVar({variable}, value={value})");

    public static SkillEffect Limits(string variable, string most) => Effect($"ClampVar({variable}, value={most})");

    // --- What enemies do

    public static SkillEffect MendEnemies(string share) => Effect($"HealEnemy(tMHP * {share}, amount={share})");

    /// <summary>Its own, or that of the enemy for whom a hero has made the skill.</summary>
    public static SkillEffect EnemyAttack(string bonus) => Effect($"ModifyEnemyStat(ATK, value={bonus})");

    /// <summary>Makes heroes notice a skill that does nothing to them, such as an enemy's armour. Without it they strike as if it weren't there.</summary>
    public static SkillEffect Felt() => Effect("Event(Felt)");

    /// <param name="share">Of the damage that doesn't arrive.</param>
    public static SkillEffect Armour(string share) => Effect($"DefensePercent(1 - {share}, amount={share})");

    public static SkillEffect Discharge(string share) => Effect($"DischargeHero({share})");

    public static SkillEffect KnockOut(int turns) => Effect($"KnockoutHero({turns})");

    public static SkillEffect Poison(string gems, string times) => Effect($"GemPoison(count={gems}, value=ATK * ({times}))");

    public static SkillEffect Petrify(string gems) => Effect($"GemPetrify(count={gems})");
}
