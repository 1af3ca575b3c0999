using QV.Config;
using static QV.Content.Shorthand;

namespace QV.Content;

/// <summary>
/// What skills do. Numbers are formulas, in which LVL is the hero's level, from 0. Texts show them by place and member: a
/// strike's factor is {0.multiply}, a share or bonus {0.amount:%}, all other amounts are {0}.
/// </summary>
public static class Effects
{
    /// <summary>
    /// In battle LVL is the level of whoever is struck. Heroes keep their own in this variable, and the battle reads that;
    /// texts read LVL.
    /// </summary>
    public const string Level = "level";

    /// <summary>How many turns a hero is still knocked out. The battle answers for it.</summary>
    public const string Knockout = "knockout";

    /// <summary>How far a hero's active skill is charged, from 0 to 1, and in how many turns it can be used again. The battle answers for them too.</summary>
    public const string Charge = "charge", Cooldown = "cooldown";

    /// <summary>No formation has more enemies, and no team more heroes, with the helper.</summary>
    private const string AllEnemies = "5", AllHeroes = "6";

    private const string NoLimit = "-1", WholeBoard = "35", Row = "7";

    // --- Against enemies

    public static SkillEffect Strike(string times) => Effect($"Damage(ATK * ({InBattle(times)}), multiply={times})");

    /// <summary>Armour and a strong affinity don't help against it.</summary>
    public static SkillEffect Pierce(string times) => Effect($"DamagePierce(ATK * ({InBattle(times)}), multiply={times})");

    public static SkillEffect To(this SkillEffect effect, int targets)
    {
        effect.Count = Formula.Parse($"{targets}");
        return effect;
    }

    public static SkillEffect ToAll(this SkillEffect effect)
    {
        effect.Count = Formula.Parse(AllEnemies);
        return effect;
    }

    /// <summary>Puts an enemy's next attack off; below 0 it comes sooner.</summary>
    public static SkillEffect DelayOne(string turns) => Effect($"TurnIncreaseSingle({turns})");

    public static SkillEffect DelayAll(string turns) => Effect($"TurnIncreaseMultiple({turns})");

    /// <summary>Ends all skills of a type. What is over at once, such as a blow, leaves nothing to be ended.</summary>
    public static SkillEffect Lift(string skillType) => Effect($"DispelEnemySkills({skillType}, count={NoLimit})");

    // --- For the team

    /// <param name="times">Of the hero's recovery.</param>
    public static SkillEffect Mend(string times) => Effect($"HealPlayer(RCV * ({InBattle(times)}), multiply={times})");

    /// <param name="share">Of the health that the team has at most.</param>
    public static SkillEffect MendShare(string share) => Effect($"HealPlayer(pMHP * {share}, amount={share})");

    /// <param name="share">Of the damage that doesn't arrive.</param>
    public static SkillEffect Cover(string share) => Effect($"DefensePercent({InBattle(share)}, amount={share})");

    public static SkillEffect TeamAttack(string bonus) => Effect($"AllTeamPercent(1 + {InBattle(bonus)}, amount={bonus})");

    public static SkillEffect OwnAttack(string bonus) => Effect($"AllSelfPercent(1 + {InBattle(bonus)}, amount={bonus})");

    /// <summary>For a skill that another one has made for each hero.</summary>
    public static SkillEffect Wake() => Effect($"KnockoutEx(duration=-${Knockout}, count=0)");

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

    /// <summary>
    /// The skill stays, and what it changes stays changed. Its blows would come again each turn, but only while the last one
    /// struck stands: for that there is <see cref="Sows"/>.
    /// </summary>
    public static SkillEffect Lasts(int turns) => Effect($"ActiveTurns({turns})");

    /// <summary>For what begins when this turn's blows have fallen: it is there for so many more. Texts show {0.amount}.</summary>
    public static SkillEffect LastsOn(int turns) => Effect($"ActiveTurns({turns + 1}, amount={turns})");

    /// <summary>To the end of the battle.</summary>
    public static SkillEffect Stays() => Lasts(-1);

    /// <summary>It can't be used again for so long.</summary>
    public static SkillEffect Rests(int turns) => Effect($"Cooldown({turns})");

    /// <param name="status">Of those in pictures/icons/status; seen while the skill stays.</param>
    public static SkillEffect Shows(string status) => Effect($"BattleIcon(pictures/icons/status/{status})");

    /// <summary>The same, on the enemy for whom the skill is made.</summary>
    public static SkillEffect Marks(string status) => Effect($"EnemyIcon(pictures/icons/status/{status})");

    /// <summary>Another skill that lives on its own, for what is not to end, or not to come again, with this one.</summary>
    /// <param name="power">The number that the other skill works with, as POW. Texts show {0.multiply}.</param>
    public static SkillEffect Starts(string skill, int turns, string power) => Effect($"NewSkill({skill}, duration={turns}, power={InBattle(power)}, multiply={power})");

    /// <summary>
    /// Another skill for every enemy, which comes again each turn while this one lasts. A blow falls on its own enemy, who may
    /// be gone before the others.
    /// </summary>
    /// <inheritdoc cref="Starts"/>
    public static SkillEffect Sows(string skill, string power) => Effect($"SubSkill({skill}, vsEnemies={AllEnemies}, power={InBattle(power)}, multiply={power})");

    /// <summary>The same, once for every enemy.</summary>
    public static SkillEffect OnEachEnemy(this SkillEffect effect)
    {
        effect.VsEnemies = Formula.Parse(AllEnemies);
        return effect;
    }

    /// <summary>The same, for the enemy whom the player has chosen. All that is done there meets the same one.</summary>
    public static SkillEffect OnOneEnemy(this SkillEffect effect)
    {
        effect.VsEnemies = Formula.Parse("1");
        return effect;
    }

    /// <summary>The same, once for every hero, also for those who are knocked out.</summary>
    public static SkillEffect OnEachHero(this SkillEffect effect)
    {
        (effect.VsHeroes, effect.IgnoreKO) = (Formula.Parse(AllHeroes), true);
        return effect;
    }

    // --- Numbers that stay between one use and the next

    public static SkillEffect Adds(string variable, string value) => Effect($"AddVar({variable}, value={value})");

    public static SkillEffect Limits(string variable, string most) => Effect($"ClampVar({variable}, value={most})");

    // --- What enemies do

    /// <summary>For a skill that another one has made: it heals the enemy for whom it is.</summary>
    public static SkillEffect MendEnemy(string share) => Effect($"HealEnemy(tMHP * {share}, amount={share})");

    /// <summary>Its own, or that of the enemy for whom a hero has made the skill.</summary>
    public static SkillEffect EnemyAttack(string bonus) => Effect($"ModifyEnemyStat(ATK, value={bonus})");

    /// <param name="share">Of the damage that doesn't arrive.</param>
    public static SkillEffect Armour(string share) => Effect($"ModifyRes(-{share})");

    /// <summary>The player sees the name of the skill when it fires.</summary>
    public static SkillEffect Announces() => Effect("Announce");

    /// <summary>Does nothing: a number for texts.</summary>
    public static SkillEffect Tells(string number) => Effect($"UI({number})");

    public static SkillEffect DischargeAll(string share) => Effect($"DischargeHero({share}, count={AllHeroes})");

    public static SkillEffect KnockOut(int turns) => Effect($"KnockoutHero({turns})");

    /// <param name="times">Of its attack, each turn and for each gem.</param>
    public static SkillEffect Poison(string gems, string times) => Effect($"GemPoison(count={gems}, value=ATK * ({times}), multiply={times})");

    public static SkillEffect Petrify(string gems, int turns) => Effect($"GemPetrify(count={gems}, duration={turns})");

    private static string InBattle(string formula) => formula.Replace("LVL", $"${Level}", StringComparison.Ordinal);
}
