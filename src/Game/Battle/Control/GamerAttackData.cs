using QV.Config;

namespace QV;

/// <summary>One attack of one team hero on one enemy: the controller applies it, the views show it.</summary>
public sealed partial class GamerAttackData
{
    /// <summary>The style of attacks that bring their own text, such as the healing parts that are split off an attack.</summary>
    public const string OldFlyoff = "OldFlyoff";

    public GamerAttackData() { }

    /// <summary>Creates a copy without the formula's terms, which only apply to the original.</summary>
    public GamerAttackData(GamerAttackData attack)
    {
        Hero = attack.Hero;
        Enemy = attack.Enemy;
        Source = attack.Source;
        AttackType = attack.AttackType;
        Affinity = attack.Affinity;
        StartingHP = attack.StartingHP;
        AttackPoints = attack.AttackPoints;
        FlyoffPoints = attack.FlyoffPoints;
        BlockedDamage = attack.BlockedDamage;
        (AffinityAttackMultiplier, MatchComboAttackMultiplier) = (attack.AffinityAttackMultiplier, attack.MatchComboAttackMultiplier);
        IgnoresAffinities = attack.IgnoresAffinities;
        (GemsMultiplier, BuffMultiplier) = (attack.GemsMultiplier, attack.BuffMultiplier);
        IsBlocked = attack.IsBlocked;
        IsEvaded = attack.IsEvaded;
        IsCritical = attack.IsCritical;
        IsSkill = attack.IsSkill;
        IsDefended = attack.IsDefended;
        Pierce = attack.Pierce;
        (FlyoffStyle, Flyoff, RandomizeHeroAttackSource) = (attack.FlyoffStyle, attack.Flyoff, attack.RandomizeHeroAttackSource);
    }

    public BattleTeamHero? Hero { get; set; }
    public BattleEnemy? Enemy { get; set; }

    /// <summary>The target's health when the record was made.</summary>
    public double StartingHP { get; set; }

    public double AttackPoints { get; set; }
    public GemType? AttackType { get; set; }

    /// <summary>The terms of a skill attack's damage formula, for the ledger.</summary>
    public List<ExprTerm>? AttackPointsPoW { get; set; }

    public double AttackCoefficient { get; set; }

    /// <summary>The number that flies off the target.</summary>
    public double FlyoffPoints { get; set; }

    public double AffinityAttackMultiplier { get; set; }

    /// <summary>Whether the attack ignores the target's affinity. Its number then has no format for that affinity.</summary>
    public bool IgnoresAffinities { get; set; }

    public double MatchComboAttackMultiplier { get; set; }
    public double GemsMultiplier { get; set; }

    /// <summary>The factor of the target's resistance.</summary>
    public double BuffMultiplier { get; set; }

    public double BlockedDamage { get; set; }
    public bool IsBlocked { get; set; }
    public bool IsEvaded { get; set; }
    public bool IsCritical { get; set; }
    public bool IsSkill { get; set; }
    public bool IsDefended { get; set; }
    public bool Pierce { get; set; }
    public AffinityID Affinity { get; set; }

    /// <summary>The skill that made the attack, or null.</summary>
    public BattleHeroSkill? Source { get; set; }

    /// <summary>The style of the number, or null for the usual one.</summary>
    public string? FlyoffStyle { get; set; }

    /// <summary>The text that is shown in the style <see cref="OldFlyoff"/>.</summary>
    public string? Flyoff { get; set; }

    /// <summary>Whether the effect starts from a random hero.</summary>
    public bool RandomizeHeroAttackSource { get; set; }
}
