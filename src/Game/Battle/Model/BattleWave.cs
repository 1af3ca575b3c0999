namespace QV;

/// <summary>One wave of a battle: its enemies, where they stand, and what is shown around it.</summary>
public sealed partial class BattleWave;
