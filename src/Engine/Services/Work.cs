namespace Vantorial.Engine;

/// <summary>Something that a worker does. Ask for the result only when it is done.</summary>
public sealed class Work<T> : IWait
{
    private readonly Task<T> _task;

    internal Work(Task<T> task) => _task = task;

    public bool Done => _task.IsCompleted;
    public Exception? Error => _task.Exception?.InnerException;

    /// <summary>Throws what the work threw.</summary>
    public T Result => _task.GetAwaiter().GetResult();

    bool IWait.KeepWaiting => !Done;
}
