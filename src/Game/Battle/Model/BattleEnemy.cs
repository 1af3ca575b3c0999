namespace QV;

/// <summary>An opponent in a battle.</summary>
public sealed partial class BattleEnemy;
