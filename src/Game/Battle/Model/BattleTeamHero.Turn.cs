using QV.Config;

namespace QV;

/// <summary>What the scoring of a turn notes about the member.</summary>
public partial class BattleTeamHero
{
    public bool TurnShouldAttack { get; set; }
    public bool TurnAttackAllEnemies { get; set; }
    public bool TurnHasAffinityAdvantage { get; set; }
    public bool TurnAttackIsSkill { get; set; }
    public bool TurnAttackIsCritical { get; set; }

    /// <summary>A factor for its attack.</summary>
    public double TurnAttackPoints { get; set; }

    /// <summary>The gem of the highest rank that was matched for it.</summary>
    public GemType? TurnAttackType { get; set; }

    public double RunningAttackPoints { get; set; }

    public double GetBaseTurnAttackPoints() => TurnAttackPoints * AttackPoints;

    /// <summary>Among gems of one rank the first stays.</summary>
    public void PushAttackType(GemType type)
    {
        if (TurnAttackType is null || TurnAttackType.Rank < type.Rank) TurnAttackType = type;
    }

    public void ResetAttackType() => TurnAttackType = null;

    public void ResetTurnStats()
    {
        TurnShouldAttack = TurnAttackAllEnemies = TurnAttackIsSkill = TurnAttackIsCritical = false;
        (TurnAttackPoints, TurnAttackType) = (0, null);
    }
}
