using Vantorial.Engine;

namespace QV;

/// <summary>The environment of a battle: its light, the stops of the camera, and the position of the enemies at each stop.</summary>
public sealed class BattleEnvironment : Component
{
    [Set] public Color? Skybox { get; set; }
    [Set] public Color AmbientColor { get; set; } = Color.White;
    [Set] public float AmbientIntensity { get; set; } = 1;

    [Set] public float DofFocalDistance { get; set; } = 60;
    [Set] public float DofSmoothness { get; set; } = 4;
    [Set] public float DofFocalSize { get; set; } = 10;
    [Set] public float DofSpread { get; set; } = 0.5f;

    // The focus while the camera looks at one enemy.
    [Set] public float RackDofFocalDistance { get; set; }
    [Set] public float RackDofSmoothness { get; set; } = 4;
    [Set] public float RackDofFocalSize { get; set; }

    /// <summary>The parent of the camera's stops, in the order of the path.</summary>
    [Set] public SceneObject? CameraAnchors { get; set; }

    /// <summary>The parent of the enemies' positions, one for each stop.</summary>
    [Set] public SceneObject? EnemyAnchors { get; set; }

    /// <summary>The camera's movement between stops, unless a stop has its own.</summary>
    [Set] public AnimationClip? WalkAnimation { get; set; }
    [Set] public Curve? WalkAcceleration { get; set; }
}
