using Vantorial.Engine;

namespace QV;

/// <summary>An enemy on the stage.</summary>
public sealed partial class BattleEnemyView : Component
{
    public BattleEnemy Enemy { get; private set; } = null!;

    /// <summary>Where skills place status icons of this enemy.</summary>
    public SceneObject? StatusIconContainer => null;
}
