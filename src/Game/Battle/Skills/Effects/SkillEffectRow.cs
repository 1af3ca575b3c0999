using QV.Config;

namespace QV;

/// <summary>Describes a type of effect, or several with the same rules. A new type needs a row in <see cref="SkillEffectTable"/>.</summary>
/// <param name="Activation">Runs when the skill is activated. Usually it queues the effect.</param>
/// <param name="Handler">Returns what executes the queued effect.</param>
/// <param name="SkillType">The type of skills with this effect, one of <see cref="SkillTypeIds"/>. Null for effects that only support others.</param>
/// <param name="Look">The visual effect that skills with this effect load, below templates/battle. Null for none.</param>
/// <param name="Change">What the effect changes, so that the content check can tell whether it works.</param>
public sealed record SkillEffectRow(
    SkillEffectType[] Types, SkillEffectImp Activation, Func<EffectHandlers, EffectHandler> Handler, EffectTargets Targets,
    string? SkillType, string? Look, EffectChange Change)
{
    /// <summary>For skills of enemies, if it differs.</summary>
    public SkillEffectImp? EnemyActivation { get; init; }

    /// <inheritdoc cref="EnemyActivation"/>
    public Func<EffectHandlers, EffectHandler>? EnemyHandler { get; init; }

    /// <summary>Views are not notified of the effect, or in another way.</summary>
    public bool IsQuiet { get; init; }

    /// <summary>The status that the effect puts on gems.</summary>
    public GemStatus GemStatus { get; init; }

    /// <summary>The status that the effect puts on tiles.</summary>
    public TileStatus TileStatus { get; init; }

    /// <summary>What that status does.</summary>
    public StatusWork StatusWork { get; init; }
}

/// <summary>The objects whose methods execute effects.</summary>
public sealed record EffectHandlers(LegacySkillEffectHandler Effects, BattleController Controller, BoardRenderController Board);

/// <summary>Whom a skill with such an effect can be bound to, in addition to heroes whom a hero's skill affects.</summary>
[Flags]
public enum EffectTargets
{
    None = 0,

    /// <summary>A hero's skill can be bound to enemies.</summary>
    Enemies = 1,

    /// <summary>An enemy's skill can be bound to enemies.</summary>
    Comrades = 2,

    /// <summary>An enemy's skill can be bound to heroes.</summary>
    Heroes = 4,
}

/// <summary>What a status of gems or tiles does, with the value of its effect.</summary>
[Flags]
public enum StatusWork
{
    None = 0,

    /// <summary>Damages the team each turn.</summary>
    Damages = 1,

    /// <summary>Heals the team each turn.</summary>
    Heals = 2,

    /// <summary>Hatches the effect's egg after the last turn, if the effect has no value.</summary>
    Hatches = 4,

    /// <summary>Damages the team after the last turn.</summary>
    Explodes = 8,
}

/// <summary>What an effect changes in a battle.</summary>
public enum EffectChange
{
    /// <summary>Nothing that a test could see, such as numbers for descriptions, icons, and effects that need a certain enemy.</summary>
    Untested,

    /// <summary>The health of the skill's opponents.</summary>
    OpponentHealth,
    TeamHealth,
    EnemyHealth,
    Shield,

    /// <summary>The turns until enemies attack.</summary>
    EnemyTurns,
    Knockouts,
    Charge,
    Gems,
    GemStatuses,
    TileStatuses,
    Cooldown,
    Currency,

    /// <summary>The skill stays active.</summary>
    Active,
    Variable,

    /// <summary>The damage that the team takes.</summary>
    Protection,

    /// <summary>The attack of heroes while the skill is active.</summary>
    AttackBonus,
    HealthModifier,
    RecoveryModifier,
    HeroStat,
    EnemyStat,
    Resistance,
}
