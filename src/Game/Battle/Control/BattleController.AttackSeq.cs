namespace QV;

public sealed partial class BattleController
{
    /// <summary>Attacks that are applied and shown together, and trigger skills once.</summary>
    public sealed record AttackSeq(List<GamerAttackData> Data);
}
