namespace QV;

/// <summary>A skill of a hero, a relic, a scroll or a gambit in a running battle.</summary>
public sealed partial class BattleHeroSkill : AbstractSkill;
