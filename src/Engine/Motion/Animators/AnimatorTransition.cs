namespace Vantorial.Engine;

/// <summary>A way to another state, open when all its conditions hold and the clip is far enough.</summary>
public sealed class AnimatorTransition
{
    public required string To { get; init; }
    public IReadOnlyList<AnimatorCondition> When { get; init; } = [];

    /// <summary>The part of the clip that must have been played: 1 is its end. Without it, the way is open at once.</summary>
    public float? After { get; init; }

    /// <summary>Seconds in which the present pose goes over into the new state.</summary>
    public float Fade { get; init; }

    internal AnimatorState Target { get; set; } = null!;
    internal int[] Parameters { get; set; } = [];
}
