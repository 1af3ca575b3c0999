using Vantorial.Engine;

namespace QV;

/// <summary>A place to fight in: its light, the places where the camera stops on its way, and where the enemies of each stop stand.</summary>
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

    /// <summary>Each child is a place where the camera stops, in the order of the way.</summary>
    [Set] public SceneObject? CameraAnchors { get; set; }

    /// <summary>Each child is where the enemies of that stop stand.</summary>
    [Set] public SceneObject? EnemyAnchors { get; set; }

    /// <summary>How the camera sways and gets faster on its way, where a place to stop has no walk of its own.</summary>
    [Set] public AnimationClip? WalkAnimation { get; set; }
    [Set] public Curve? WalkAcceleration { get; set; }
}
