using Vantorial.Engine;

namespace QV;

/// <summary>Marks the button in the view of a raid boss that shows its rewards. The screen handles it.</summary>
public sealed class RaidBossDetailsRewardsButton : Component;
