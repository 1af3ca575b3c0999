namespace QV;

/// <summary>A skill of an enemy in a running battle.</summary>
public sealed partial class BattleEnemySkill : AbstractSkill;
