namespace Vantorial.Engine;

/// <summary>
/// One thing that happens in a state. It is entered, updated in every frame until it says that it is done, and left in
/// any case. Its members are set in the file; those of type <see cref="Value{T}"/> may name a variable: "$damage".
/// </summary>
[Owned]
public abstract class MachineAction
{
    public Machine Machine { get; internal set; } = null!;

    /// <returns>Whether it is done already.</returns>
    protected internal abstract bool Enter();

    protected internal virtual bool Update() => true;

    /// <summary>Done, or cut short by an event.</summary>
    protected internal virtual void Leave() { }

    /// <summary>The state is left, however long ago the action was done.</summary>
    protected internal virtual void LeaveState() { }

    /// <summary>What is wrong with its settings, for the content check, or null.</summary>
    protected internal virtual string? ErrorCheck() => null;

    /// <summary>What it won't find on the objects that it works on, for the content check, or null.</summary>
    /// <param name="own">The machine's object, with everything below it, before it lives.</param>
    protected internal virtual string? TargetCheck(SceneObject own) => null;

    /// <summary>
    /// Seconds since the last frame. Actions add these up in place of looking at a clock: a machine that stands still must
    /// not find its time over when it goes on.
    /// </summary>
    /// <param name="realTime">Whether a slow or paused game counts in full.</param>
    protected float Delta(bool realTime) => realTime ? Machine.World.Clock.UnscaledDelta : Machine.World.Clock.Delta;
}
