using QV.Config;

namespace QV;

/// <summary>The data of a member that the scoring of a turn sets.</summary>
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

    /// <summary>Stores the gem type if its rank is higher than that of the current one.</summary>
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
