namespace Vantorial.Engine;

/// <summary>A transition to another state. It needs all its conditions, and <see cref="After"/> if that is set.</summary>
public sealed class AnimatorTransition
{
    public required string To { get; init; }
    public IReadOnlyList<AnimatorCondition> When { get; init; } = [];

    /// <summary>The part of the clip that must have been played, from 0 to 1. If null, the transition doesn't wait.</summary>
    public float? After { get; init; }

    /// <summary>The duration of the blend to the new state, in seconds.</summary>
    public float Fade { get; init; }

    internal AnimatorState Target { get; set; } = null!;
    internal int[] Parameters { get; set; } = [];
}
