namespace Vantorial.Engine;

/// <summary>
/// Something that a machine does in a state. It is entered, updated every frame until it is finished, then left. Files
/// set its members; members of type <see cref="Value{T}"/> can refer to a variable: "$damage".
/// </summary>
[Owned]
public abstract class MachineAction
{
    public Machine Machine { get; internal set; } = null!;

    /// <returns>Whether the action is already finished.</returns>
    protected internal abstract bool Enter();

    protected internal virtual bool Update() => true;

    /// <summary>Called when the action is finished or interrupted by an event.</summary>
    protected internal virtual void Leave() { }

    /// <summary>Called when the machine leaves the state, even if the action finished long before.</summary>
    protected internal virtual void LeaveState() { }

    /// <summary>Returns an error in the action's settings, or null. Used by the content check.</summary>
    protected internal virtual string? ErrorCheck() => null;

    /// <summary>Returns what is missing on the target objects, or null. Used by the content check.</summary>
    /// <param name="sceneObject">The machine's object, not activated yet.</param>
    protected internal virtual string? TargetCheck(SceneObject sceneObject) => null;

    /// <summary>
    /// The seconds since the last frame. Sum these up instead of comparing clock times, so that a disabled machine
    /// resumes where it stopped.
    /// </summary>
    /// <param name="realTime">Whether to ignore the speed of the game and pauses.</param>
    protected float Delta(bool realTime) => realTime ? Machine.World.Clock.UnscaledDelta : Machine.World.Clock.Delta;
}
