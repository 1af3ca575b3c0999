namespace Vantorial.Engine;

/// <summary>Work beside the game's own thread. The result is a thing that routines can wait for, and that frames can poll.</summary>
public sealed class Workers
{
    private readonly World _world = World.Current;

    public Work<T> Run<T>(Func<T> work) => new(_world, work);

    public Work<bool> Run(Action work) => Run(() =>
    {
        work();
        return true;
    });
}

/// <summary>Something that a worker does. Ask for the result only when it is done.</summary>
public sealed class Work<T> : IWait
{
    private readonly Task<T> _task;

    internal Work(World world, Func<T> work) => _task = Task.Run(() =>
    {
        using var entered = world.Enter();
        return work();
    });

    public bool Done => _task.IsCompleted;
    public Exception? Error => _task.Exception?.InnerException;

    /// <summary>Throws what the work threw.</summary>
    public T Result => _task.GetAwaiter().GetResult();

    bool IWait.KeepWaiting => !Done;
}
