namespace QV;

/// <summary>A member of the player's side in a battle.</summary>
public partial class BattleTeamHero;
