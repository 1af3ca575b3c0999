namespace Vantorial.Engine;

/// <summary>Runs work on background threads. Routines can wait for the results.</summary>
public sealed class Workers
{
    private readonly World _world = World.Current;
    private int _pending;

    /// <summary>Whether work runs synchronously, to make tests deterministic.</summary>
    public bool RunsSynchronously { get; init; }

    /// <summary>Whether any work, load or request is still running.</summary>
    public bool AreBusy => Pending > 0;

    /// <summary>The number of background tasks, loads and requests that are still running.</summary>
    public int Pending => Volatile.Read(ref _pending);

    public Work<T> Run<T>(Func<T> work)
    {
        var task = new Task<T>(() =>
        {
            using var entered = _world.Enter();
            return work();
        });
        if (RunsSynchronously) task.RunSynchronously(TaskScheduler.Default);
        else task.Start(TaskScheduler.Default);
        return new(Watch(task));
    }

    public Work<bool> Run(Action work) => Run(() =>
    {
        work();
        return true;
    });

    internal T Watch<T>(T task) where T : Task
    {
        Interlocked.Increment(ref _pending);
        var end = task.ContinueWith(_ => Interlocked.Decrement(ref _pending), TaskContinuationOptions.ExecuteSynchronously);
        if (RunsSynchronously) end.Wait();
        return task;
    }
}
