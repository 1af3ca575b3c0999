namespace Vantorial.Engine;

public sealed class AnimatorState
{
    public required string Name { get; init; }

    /// <summary>What code may ask for instead of the name.</summary>
    public string Tag { get; init; } = "";

    public AnimationClip? Clip { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>The first that is open is taken.</summary>
    public IReadOnlyList<AnimatorTransition> Transitions { get; init; } = [];

    /// <summary>Each animator makes its own.</summary>
    public IReadOnlyList<Func<StateBehaviour>> Behaviours { get; init; } = [];
}
