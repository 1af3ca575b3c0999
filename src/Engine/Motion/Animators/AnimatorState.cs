namespace Vantorial.Engine;

public sealed class AnimatorState
{
    public required string Name { get; init; }

    /// <summary>An additional label that code can check.</summary>
    public string Tag { get; init; } = "";

    public AnimationClip? Clip { get; init; }
    public float Speed { get; init; } = 1;

    /// <summary>The transitions. The first one whose conditions are met is used.</summary>
    public IReadOnlyList<AnimatorTransition> Transitions { get; init; } = [];

    /// <summary>Factories of the behaviours; each animator creates its own.</summary>
    public IReadOnlyList<Func<StateBehaviour>> Behaviours { get; init; } = [];
}
