namespace QV;

/// <summary>The state of one battle in progress.</summary>
public sealed partial class Battle;
