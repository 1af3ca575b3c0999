namespace Vantorial.Engine;

/// <summary>Work beside the game's own thread. The result is a thing that routines can wait for, and that frames can poll.</summary>
public sealed class Workers
{
    private readonly World _world = World.Current;
    private int _pending;

    /// <summary>Whatever is asked for is done at once, while the game waits: for tests that have to run alike every time.</summary>
    public bool Hurry { get; init; }

    /// <summary>Something is still being worked on or loaded, or a server has not answered yet.</summary>
    public bool AreBusy => Volatile.Read(ref _pending) > 0;

    public Work<T> Run<T>(Func<T> work) => new(Watch(Task.Run(() =>
    {
        using var entered = _world.Enter();
        return work();
    })));

    public Work<bool> Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    internal T Watch<T>(T task) where T : Task
    {
        Interlocked.Increment(ref _pending);
        var end = task.ContinueWith(_ => Interlocked.Decrement(ref _pending), TaskContinuationOptions.ExecuteSynchronously);
        if (Hurry) end.Wait();
        return task;
    }
}
