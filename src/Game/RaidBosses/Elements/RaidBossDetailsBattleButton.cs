using Vantorial.Engine;

namespace QV;

/// <summary>Lets the button beside it attack the boss. The screen handles it.</summary>
public sealed class RaidBossDetailsBattleButton : Component
{
    /// <summary>Whether the attack costs more and does more damage.</summary>
    [Set] public bool IsPowerAttackButton { get; init; }
}
