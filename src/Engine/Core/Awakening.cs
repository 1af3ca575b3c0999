namespace Vantorial.Engine;

/// <summary>
/// While a tree is switched on, its parts wake up one after another. What relies on all of them at once waits here until
/// the last one is awake.
/// </summary>
internal sealed class Awakening
{
    private readonly Queue<Action> _waiting = [];
    private int _depth;

    public void Begin() => _depth++;

    public void End()
    {
        if (--_depth > 0) return;
        while (_waiting.TryDequeue(out var next)) next();
    }

    /// <summary>At once, when nothing is waking up.</summary>
    public void Then(Action next)
    {
        if (_depth == 0) next();
        else _waiting.Enqueue(next);
    }
}
