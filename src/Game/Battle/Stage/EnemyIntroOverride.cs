using Vantorial.Engine;

namespace QV;

/// <summary>Replaces the stage's effect at the next stop. Belongs on an enemy anchor.</summary>
public sealed class EnemyIntroOverride : Component
{
    [Set] public ObjectTemplate? EnemyIntroFX { get; set; }
}
