using QV.Config;
using static QV.Content.Shorthand;

namespace QV.Content;

/// <summary>
/// The effects of skills. Numbers are formulas, in which LVL is the hero's level, counted from 0. Descriptions refer to them by effect index and member: an
/// attack's factor is {0.multiply}, a share or bonus {0.amount:%}, all other amounts are {0}.
/// </summary>
public static class Effects
{
    /// <summary>
    /// The variable with a hero's own level, for formulas in battle, where LVL is the level of the target.
    /// Descriptions use LVL.
    /// </summary>
    public const string Level = "level";

    /// <summary>The variable with the turns for which a hero is still knocked out. The battle provides it.</summary>
    public const string Knockout = "knockout";

    /// <summary>The variables with the charge of a hero's active skill, from 0 to 1, and the turns until it can be used again. The battle provides them.</summary>
    public const string Charge = "charge", Cooldown = "cooldown";

    /// <summary>The most enemies in a formation, and the most heroes in a team, including the helper.</summary>
    private const string AllEnemies = "5", AllHeroes = "6";

    private const string NoLimit = "-1", WholeBoard = "35", Row = "7";

    // --- Against enemies

    public static SkillEffect Strike(string times) => Effect($"Damage(ATK * ({InBattle(times)}), multiply={times})");

    /// <summary>An attack that ignores armour and affinities.</summary>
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

    /// <summary>Delays an enemy's next attack. Negative numbers advance it.</summary>
    public static SkillEffect DelayOne(string turns) => Effect($"TurnIncreaseSingle({turns})");

    public static SkillEffect DelayAll(string turns) => Effect($"TurnIncreaseMultiple({turns})");

    /// <summary>Advances the next attacks of all enemies.</summary>
    public static SkillEffect HurryAll(string turns) => Effect($"TurnIncreaseMultiple(-{turns}, amount={turns})");

    /// <summary>Ends all active skills of a type. Instant effects, such as an attack, can't be ended.</summary>
    public static SkillEffect Dispel(string skillType) => Effect($"DispelEnemySkills({skillType}, count={NoLimit})");

    // --- For the team

    /// <param name="times">The factor of the hero's recovery.</param>
    public static SkillEffect Heal(string times) => Effect($"HealPlayer(RCV * ({InBattle(times)}), multiply={times})");

    /// <param name="share">The share of the team's maximum health.</param>
    public static SkillEffect HealShare(string share) => Effect($"HealPlayer(pMHP * {share}, amount={share})");

    /// <param name="share">The share of the damage that is blocked.</param>
    public static SkillEffect BlockDamage(string share) => Effect($"DefensePercent({InBattle(share)}, amount={share})");

    public static SkillEffect TeamAttack(string bonus) => Effect($"AllTeamPercent(1 + {InBattle(bonus)}, amount={bonus})");

    public static SkillEffect OwnAttack(string bonus) => Effect($"AllSelfPercent(1 + {InBattle(bonus)}, amount={bonus})");

    /// <summary>Revives a hero. Use it in a skill that another one creates for each hero.</summary>
    public static SkillEffect Revive() => Effect($"KnockoutEx(duration=-${Knockout}, count=0)");

    public static SkillEffect TeamHealth(string bonus) => Effect($"ModifyHeroesHealth({bonus})");

    public static SkillEffect TeamRecovery(string bonus) => Effect($"ModifyHeroesRecoveryPercent({bonus})");

    // --- On the board

    public static SkillEffect Turn(string gems, AffinityID to) => Effect($"PlaceGem({gems}, affinity={to})");

    public static SkillEffect TurnAll(AffinityID from, AffinityID to) => Effect($"PlaceGem({WholeBoard}, source={from}, affinity={to})");

    /// <summary>Lets the skill's next <see cref="Picks"/> choose among the gems of this affinity, and of others that are found in the same way.</summary>
    public static SkillEffect Finds(AffinityID affinity) => Effect($"FilterGems(affinity={affinity}, value=0, rankIs=gte)");

    /// <summary>Picks the gems that the next effects of the skill change.</summary>
    public static SkillEffect Picks(string gems) => Effect($"PickGems({gems})");

    /// <summary>Upgrades gems to power gems.</summary>
    public static SkillEffect MakePowerGems(string gems, AffinityID affinity) => Effect($"ConvertGem({gems}, value=1, affinity={affinity})");

    public static SkillEffect Clear(string gems) => Effect($"DestroyGems({gems})");

    public static SkillEffect ClearRow(TargetPattern row) => Effect($"DestroyGems({Row}, pattern={row})");

    // --- Duration

    /// <summary>
    /// Keeps the skill and its changes active for some turns. Its attacks would repeat each turn, but only while the last
    /// target is alive: use <see cref="StartsOnEachEnemy"/> for those.
    /// Using the skill again meanwhile doesn't prolong it: let skills that players fire start another one with <see cref="StartsSkill"/>.
    /// </summary>
    public static SkillEffect Lasts(int turns) => Effect($"ActiveTurns({turns})");

    /// <summary>Keeps the skill active for some turns after this one, for effects that begin after this turn's attacks. Descriptions show {0.amount}.</summary>
    public static SkillEffect LastsAfterThisTurn(int turns) => Effect($"ActiveTurns({turns + 1}, amount={turns})");

    /// <summary>Keeps the skill active until the end of the battle.</summary>
    public static SkillEffect LastsAllBattle() => Lasts(-1);

    /// <summary>Lets the skill fire again while it is active, whenever its triggers are met.</summary>
    public static SkillEffect FiresAgain() => Effect("MultiProc");

    /// <summary>Sets the number of turns until the skill can be used again.</summary>
    public static SkillEffect ReadyAgainAfter(int turns) => Effect($"Cooldown({turns})");

    /// <param name="status">The name of a picture in pictures/icons/status. It shows while the skill is active.</param>
    public static SkillEffect Shows(string status) => Effect($"BattleIcon(pictures/icons/status/{status})");

    /// <summary>Shows a status icon on the enemy that the skill is bound to.</summary>
    public static SkillEffect Marks(string status) => Effect($"EnemyIcon(pictures/icons/status/{status})");

    /// <summary>Starts an independent skill, which neither ends nor repeats with this one.</summary>
    /// <param name="power">The value of POW in the other skill. Descriptions show {0.multiply}.</param>
    public static SkillEffect StartsSkill(string skill, int turns, string power) => Effect($"NewSkill({skill}, duration={turns}, power={InBattle(power)}, multiply={power})");

    /// <summary>
    /// Starts another skill for every enemy, and again each turn while this one is active. Each is bound to its enemy, so
    /// the others go on when it is defeated.
    /// </summary>
    /// <inheritdoc cref="StartsSkill"/>
    public static SkillEffect StartsOnEachEnemy(string skill, string power) => Effect($"SubSkill({skill}, vsEnemies={AllEnemies}, power={InBattle(power)}, multiply={power})");

    /// <summary>Applies the effect once for every enemy.</summary>
    public static SkillEffect OnEachEnemy(this SkillEffect effect)
    {
        effect.VsEnemies = Formula.Parse(AllEnemies);
        return effect;
    }

    /// <summary>Applies the effect to the enemy that the player has selected. All such effects of a skill have the same target.</summary>
    public static SkillEffect OnOneEnemy(this SkillEffect effect)
    {
        effect.VsEnemies = Formula.Parse("1");
        return effect;
    }

    /// <summary>Applies the effect once for every hero, including those who are knocked out.</summary>
    public static SkillEffect OnEachHero(this SkillEffect effect)
    {
        (effect.VsHeroes, effect.IgnoreKO) = (Formula.Parse(AllHeroes), true);
        return effect;
    }

    // --- Variables that are kept between uses

    public static SkillEffect Adds(string variable, string value) => Effect($"AddVar({variable}, value={value})");

    public static SkillEffect Limits(string variable, string most) => Effect($"ClampVar({variable}, value={most})");

    // --- Enemies

    /// <summary>Heals the enemy that the skill is bound to. Use it in a skill that another one creates.</summary>
    public static SkillEffect HealEnemy(string share) => Effect($"HealEnemy(tMHP * {share}, amount={share})");

    /// <summary>Changes the attack of the skill's enemy: its owner, or the one that a hero's skill is bound to.</summary>
    public static SkillEffect EnemyAttack(string bonus) => Effect($"ModifyEnemyStat(ATK, value={bonus})");

    /// <summary>Adds enemies of the wave's level, as many as have room in the formation.</summary>
    public static SkillEffect Summon(string enemy, int count, string formation) => Effect($"SpawnEnemy(enemy={enemy}, count={count}, formation={formation})");

    /// <summary>Gives the skill's enemy the figure of another one.</summary>
    public static SkillEffect DressAs(string enemy) => Effect($"LoadEnemyHeroAsset(asset={enemy})");

    /// <param name="share">The share of the damage that is blocked.</param>
    public static SkillEffect Armour(string share) => Effect($"ModifyRes(-{share})");

    /// <summary>Shows the name of the skill when it fires, unless its owner is dead.</summary>
    public static SkillEffect ShowsName() => Effect("Announce");

    /// <summary>Shows a template on the board when the skill fires, even if its owner is dead.</summary>
    public static SkillEffect CallsOut(string template) => Effect($"Callout({template})");

    /// <summary>Provides a number for descriptions. It has no effect in battle.</summary>
    public static SkillEffect ShowsNumber(string number) => Effect($"UI({number})");

    public static SkillEffect DischargeAll(string share) => Effect($"DischargeHero({share}, count={AllHeroes})");

    /// <summary>Knocks out a hero. Use it after the player's move, when the battle adds a turn. Descriptions show {0.amount}.</summary>
    /// <param name="turns">The moves that the hero misses.</param>
    public static SkillEffect KnockOut(int turns) => Effect($"KnockoutHero({turns - 1}, amount={turns})");

    /// <summary>Poisons gems. Use it after the player's move, when the battle adds a turn. Descriptions show {0.amount}.</summary>
    /// <param name="times">The factor of the enemy's attack, for each turn and gem.</param>
    /// <param name="turns">How often each gem hurts the team.</param>
    public static SkillEffect Poison(string gems, string times, int turns) => Effect($"GemPoison(count={gems}, value=ATK * ({times}), multiply={times}, duration={turns - 1}, amount={turns})");

    public static SkillEffect Petrify(string gems, int turns) => Effect($"GemPetrify(count={gems}, duration={turns})");

    private static string InBattle(string formula) => formula.Replace("LVL", $"${Level}", StringComparison.Ordinal);
}
