using Vantorial.Engine;

namespace QV;

/// <summary>On a place where the camera stops: how it walks from there to the next one.</summary>
public sealed class BattleEnvironmentWalk : Component
{
    /// <summary>How it sways while it walks.</summary>
    [Set] public AnimationClip? WalkAnimation { get; set; }

    /// <summary>From the seconds of the walk to the part of the way that is done, 0 to 1. Its end is the end of the walk.</summary>
    [Set] public Curve? WalkAcceleration { get; set; }
}
