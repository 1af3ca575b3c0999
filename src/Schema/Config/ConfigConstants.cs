/*
 * Describes for each listed skill effect which actors can be its source and target, and which
 * fields it uses. The Constraints table groups effects with equal rules into rows, and
 * SkillEffect_Constraints flattens these into one entry per effect when the class is initialized.
 * Rows are written as chains: From or Applies creates a constraint with an empty field list, then
 * Takes, Needs and With append to it through Add. An effect may occur in only one row, since
 * ToDictionary throws on a duplicate key, which would make the class unusable.
 */
using Actor = QV.Config.SkillActor;
using Effect = QV.Config.SkillEffectType;
using Field = QV.Config.SEFieldType;

namespace QV.Config;

public static partial class ConfigConstants
{
    /// <summary>The allowed sources and targets of each effect, and the fields that it uses.</summary>
    public static readonly IReadOnlyDictionary<Effect, IReadOnlyList<SkillEffectConstraint>> SkillEffect_Constraints =
        Constraints.SelectMany(row => row.Effects.Select(effect => (effect, row.Constraints))).ToDictionary();

    /// <summary>
    /// As a property, this doesn't depend on the order of static initializers; a field declared
    /// here would still be null when the dictionary above is filled. Each read builds the whole
    /// table again. The effects of a row get the same list object: ActiveTurns and Cooldown share
    /// one constraint, so a change to it would affect both. A list can hold several constraints:
    /// Damage has one without a target, with Value as its default field, and one for enemies, with
    /// Count and no default. ResetOnWaveClear has an empty list, so its lookup succeeds but yields
    /// no constraint.
    /// </summary>
    private static IEnumerable<(Effect[] Effects, IReadOnlyList<SkillEffectConstraint> Constraints)> Constraints =>
    [
        ([Effect.ActiveTurns, Effect.Cooldown], [From(Actor.Any).Takes(Field.Turns)]),
        ([Effect.AddVar, Effect.ClampVar, Effect.ScaleVar, Effect.SetVar, Effect.SubVar],
            [From(Actor.Any).Takes(Field.ExprVar).With(Field.Value)]),
        ([Effect.ResetVar, Effect.WatchVar], [From(Actor.Any).Takes(Field.ExprVar)]),
        ([Effect.AllSelfFlat, Effect.AllSelfPercent, Effect.BaseSelfFlat, Effect.BaseSelfPercent, Effect.CriticalSelfFlat,
            Effect.CriticalSelfPercent, Effect.TeamUpSelfFlat, Effect.TeamUpSelfPercent],
            [From(Actor.Hero, Actor.Hero).Takes(Field.Value)]),
        ([Effect.AllTeamFlat, Effect.AllTeamPercent, Effect.BaseTeamFlat, Effect.BaseTeamPercent, Effect.CriticalTeamFlat,
            Effect.CriticalTeamPercent, Effect.ExtraTime, Effect.ModifyAffinityMultiplier, Effect.MultiplyTeamRecovery,
            Effect.TeamUpTeamFlat, Effect.TeamUpTeamPercent, Effect.UI], [From(Actor.Any).Takes(Field.Value)]),
        ([Effect.Announce], [From(Actor.Any).Takes(Field.Announce)]),
        ([Effect.Assassinate], [From(Actor.Any, Actor.Enemy)]),
        ([Effect.BattleIcon, Effect.HealthIcon], [From(Actor.Any, Actor.Player).Takes(Field.Sprite)]),
        ([Effect.HeroIcon], [Applies(Actor.Any, Actor.Hero).Takes(Field.Sprite)]),
        ([Effect.EnemyIcon], [Applies(Actor.Any, Actor.Enemy).Takes(Field.Sprite)]),
        ([Effect.Blind], [Applies(Actor.Any, Actor.Hero).Takes(Field.Value)]),
        ([Effect.Dodge], [Applies(Actor.Any, Actor.Enemy).Takes(Field.Value)]),
        ([Effect.ConvertDamage], [Applies(Actor.Any, Actor.Enemy).Takes(Field.Amount).Needs(Field.Value)]),
        ([Effect.ConvertGem], [From(Actor.Any).Takes(Field.Count).Needs(Field.Value).With(Field.Affinity, Field.Pattern)]),
        ([Effect.Damage, Effect.DamagePierce],
            [From(Actor.Any).Takes(Field.Value), From(Actor.Any, Actor.Enemy).With(Field.Count)]),
        ([Effect.DefenseFlat], [From(Actor.Hero, Actor.Player).Takes(Field.Value)]),
        ([Effect.DefensePercent],
            [From(Actor.Hero, Actor.Player).Takes(Field.Value), From(Actor.Enemy, Actor.Enemy).Takes(Field.Value)]),
        ([Effect.DestroyGems, Effect.PlaceGem],
            [From(Actor.Any).Takes(Field.Count).With(Field.Affinity, Field.Source, Field.Pattern)]),
        ([Effect.GetGems, Effect.PickGems],
            [From(Actor.Any).Takes(Field.Count).With(Field.Affinity, Field.Source, Field.Value, Field.Pattern, Field.Egg)]),
        ([Effect.GemFamily], [From(Actor.Any).Takes(Field.Family).With(Field.Count, Field.Source, Field.Pattern)]),
        ([Effect.DischargeHero], [From(Actor.Any, Actor.Hero).Takes(Field.Value)]),
        ([Effect.DispelEnemySkills, Effect.DispelPlayerSkills], [From(Actor.Any).Takes(Field.Skill).With(Field.Count)]),
        ([Effect.DispelTarget],
            [Applies(Actor.Any, Actor.Hero).Takes(Field.Skill), Applies(Actor.Any, Actor.Enemy).Takes(Field.Skill)]),
        ([Effect.Event], [From(Actor.Any).Takes(Field.Event)]),
        ([Effect.FlyOff], [From(Actor.Hero).Takes(Field.Event)]),
        ([Effect.GemBomb, Effect.GemCharge, Effect.GemPoison, Effect.TileInfected, Effect.TilePoison],
            [From(Actor.Enemy, Actor.Player), From(Actor.Hero, Actor.Player)]),
        ([Effect.GemHeal, Effect.TileHeal], [Applies(Actor.Enemy, Actor.Enemy), Applies(Actor.Hero, Actor.Enemy)]),
        ([Effect.TileArmor], [Applies(Actor.Enemy, Actor.Enemy)]),
        ([Effect.GemLeech], [From(Actor.Enemy)]),
        ([Effect.GemCleanse, Effect.GemPetrify, Effect.Shuffle], [From(Actor.Any)]),
        ([Effect.HealEnemy, Effect.TurnIncreaseSingle], [From(Actor.Any, Actor.Enemy).Takes(Field.Value).With(Field.Count)]),
        ([Effect.HealPlayer, Effect.ModifyHealthFlat], [From(Actor.Any, Actor.Player).Takes(Field.Value)]),
        ([Effect.ModifyHealthTotalPercent], [From(Actor.Any, Actor.Player).Takes(Field.Value).With(Field.Amount)]),
        ([Effect.ModifyHeroesHealth], [From(Actor.Any, Actor.Player).Takes(Field.Value).With(Field.Amount, Field.Multiply)]),
        ([Effect.ModifyRecovery],
            [From(Actor.Any, Actor.Hero).Takes(Field.Value).With(Field.Amount, Field.Multiply, Field.Count)]),
        ([Effect.ModifyAttack, Effect.ModifyRes],
            [Applies(Actor.Any, Actor.Any).Takes(Field.Value).With(Field.Amount, Field.Multiply)]),
        ([Effect.IgnoreDefenseFlat, Effect.IgnoreDefensePercent, Effect.MinimumHealthPercent],
            [From(Actor.Hero).Takes(Field.Value)]),
        ([Effect.KnockoutHero], [From(Actor.Any, Actor.Hero).Takes(Field.Duration)]),
        ([Effect.LoadEnemyHeroAsset], [Applies(Actor.Enemy, Actor.Enemy).Takes(Field.Asset)]),
        ([Effect.ModifyDropRate], [From(Actor.Any).Takes(Field.Affinity).Needs(Field.Value).With(Field.Count)]),
        ([Effect.ModifyEnemyAffinity], [Applies(Actor.Any, Actor.Enemy).Takes(Field.Affinity)]),
        ([Effect.ModifyHeroAffinity], [Applies(Actor.Any, Actor.Hero).Takes(Field.Affinity)]),
        ([Effect.MultiProc], [From(Actor.Any, Actor.Skill)]),
        ([Effect.MultiStrike], [From(Actor.Hero, Actor.Hero)]),
        ([Effect.MuteAttack], [From(Actor.Enemy, Actor.EnemySkill).Takes(Field.Mod)]),
        ([Effect.NewSkill, Effect.SubSkill],
            [From(Actor.Any).Takes(Field.Skillids).With(Field.Power, Field.Duration, Field.VsHeroes, Field.VsEnemies, Field.Count)]),
        ([Effect.SpawnEnemy], [From(Actor.Enemy).Takes(Field.Enemy).With(Field.Count)]),
        ([Effect.Status], [From(Actor.Any).Takes(Field.Status)]),
        ([Effect.ResetOnWaveClear], []),
    ];

    /// <summary>
    /// Leaves Target and Applies at their default values. The empty field list is needed even if no
    /// field follows, since Add appends to it without a null check.
    /// </summary>
    private static SkillEffectConstraint From(Actor source) => new() { Source = source, Fields = [] };

    /// <summary>
    /// Also sets the target. Without a chained call the constraint has no fields, as for
    /// MultiStrike, which goes from hero to hero.
    /// </summary>
    private static SkillEffectConstraint From(Actor source, Actor target) => new() { Source = source, Target = target, Fields = [] };

    /// <summary>
    /// Differs from the From overload with a target only in the Applies flag. DispelTarget has two
    /// of these constraints, one for heroes and one for enemies, each with Skill as its default
    /// field.
    /// </summary>
    private static SkillEffectConstraint Applies(Actor source, Actor target) =>
        new() { Source = source, Target = target, Applies = true, Fields = [] };

    /// <summary>Adds the default field, used if a text names none.</summary>
    private static SkillEffectConstraint Takes(this SkillEffectConstraint constraint, Field field) =>
        constraint.Add(new SEField(field, false) { IsDefault = true });

    /// <summary>
    /// Passes true as the second SEField argument, where Takes and With pass false. For
    /// ConvertDamage, Takes(Field.Amount).Needs(Field.Value) gives Amount with false, marked as the
    /// default, and then Value with true.
    /// </summary>
    private static SkillEffectConstraint Needs(this SkillEffectConstraint constraint, Field field) => constraint.Add(new SEField(field, true));

    /// <summary>
    /// Adds fields in the given order, none of them as the default. PlaceGem ends up with Count,
    /// Affinity, Source and Pattern, where only Count, from Takes, is the default.
    /// </summary>
    private static SkillEffectConstraint With(this SkillEffectConstraint constraint, params Field[] fields) =>
        constraint.Add([.. fields.Select(field => new SEField(field, false))]);

    /// <summary>
    /// Appends to the constraint's own list and returns the constraint, so that calls can be
    /// chained. From and Applies create a new list each time, so chains don't affect each other. A
    /// constraint that is kept and extended twice would collect the fields of both calls.
    /// </summary>
    private static SkillEffectConstraint Add(this SkillEffectConstraint constraint, params SEField[] fields)
    {
        constraint.Fields!.AddRange(fields);
        return constraint;
    }
}
