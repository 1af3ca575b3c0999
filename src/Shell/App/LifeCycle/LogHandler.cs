using Vantorial.Engine;

namespace QV;

/// <summary>After an error that nobody caught, nothing can be relied on: it is written down, and the game ends.</summary>
public sealed class LogHandler : Singleton<LogHandler>
{
    protected override void OnCreated()
    {
        var report = World.Failed;
        World.Failed = (error, owner) =>
        {
            report(error, owner);
            FileLogger.Instance.EnqueueLog($"HA! Exception caught: {error.Message}, backtrace: {error.StackTrace}");
            FileLogger.Instance.ForceWriteQueueToStream();
            StartupManager.Instance.QuitApp(failed: true);
        };
    }
}
