using Vantorial.Engine;

namespace QV;

/// <summary>Defines the camera's movement from a stop to the next one.</summary>
public sealed class BattleEnvironmentWalk : Component
{
    /// <summary>The swaying of the camera during the walk.</summary>
    [Set] public AnimationClip? WalkAnimation { get; set; }

    /// <summary>Maps the seconds of the walk to its progress from 0 to 1. The end of the curve is the end of the walk.</summary>
    [Set] public Curve? WalkAcceleration { get; set; }
}
