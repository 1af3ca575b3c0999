namespace Vantorial.Engine;

/// <summary>
/// Delays callbacks until a whole tree is activated. Components are enabled one after another; code that needs all of
/// them waits here.
/// </summary>
internal sealed class ActivationQueue
{
    private readonly Queue<Action> _waiting = [];
    private int _depth;

    public void Begin() => _depth++;

    public void End()
    {
        if (--_depth > 0) return;
        while (_waiting.TryDequeue(out var next)) next();
    }

    /// <summary>Runs the callback after the current activation, or immediately if there is none.</summary>
    public void RunAfterwards(Action next)
    {
        if (_depth == 0) next();
        else _waiting.Enqueue(next);
    }
}
