namespace QV;

/// <summary>The hero skills that the player has tapped and that wait for their turn.</summary>
public sealed partial class BattleSkillTapQueue;
