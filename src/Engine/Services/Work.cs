namespace Vantorial.Engine;

/// <summary>A task on a worker thread. Read the result only when it is done.</summary>
public sealed class Work<T> : IWait
{
    private readonly Task<T> _task;

    internal Work(Task<T> task) => _task = task;

    public bool Done => _task.IsCompleted;
    public Exception? Error => _task.Exception?.InnerException;

    /// <summary>The result. Rethrows the exception of a failed task.</summary>
    public T Result => _task.GetAwaiter().GetResult();

    bool IWait.KeepWaiting => !Done;

    /// <summary>Blocks the current thread until the task has ended, successfully or not.</summary>
    public void Wait() => ((Task)_task).ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing).GetAwaiter().GetResult();
}
