using Vantorial.Engine;

namespace QV;

/// <summary>On an enemy anchor: what waits at the next stop instead of the stage's usual effect.</summary>
public sealed class EnemyIntroOverride : Component
{
    [Set] public ObjectTemplate? EnemyIntroFX { get; set; }
}
