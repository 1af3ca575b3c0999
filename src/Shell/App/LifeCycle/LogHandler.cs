using System.Globalization;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Writes the log to the file that players can send to support. An unhandled exception ends the game, since the state
/// can't be trusted afterwards.
/// </summary>
public sealed class LogHandler : Singleton<LogHandler>
{
    private FileLogger _file = null!;

    protected override void OnCreated()
    {
        _file = FileLogger.Instance;
        World.Log.Written += Keep;
        var report = World.Failed;
        World.Failed = (error, owner) =>
        {
            report(error, owner);
            KeepError(error);
            StartupManager.Instance.QuitApp(failed: true);
        };
        // Both events are raised on threads that have no current world.
        AppDomain.CurrentDomain.UnhandledException += HandleException;
        TaskScheduler.UnobservedTaskException += HandleTaskException;
    }

    protected override void OnDestroyed()
    {
        World.Log.Written -= Keep;
        AppDomain.CurrentDomain.UnhandledException -= HandleException;
        TaskScheduler.UnobservedTaskException -= HandleTaskException;
    }

    private void Keep(LogLevel level, string text) =>
        _file.EnqueueLog(string.Create(CultureInfo.InvariantCulture, $"{DateTime.UtcNow:yyyy-MM-dd HH:mm:ss.fff} {level}: {text}"));

    private void KeepError(Exception error)
    {
        _file.EnqueueLog($"HA! Exception caught: {error.Message}, backtrace: {error.StackTrace}");
        _file.ForceWriteQueueToStream();
    }

    private void HandleException(object sender, UnhandledExceptionEventArgs data)
    {
        if (data.ExceptionObject is Exception error) KeepError(error);
    }

    private void HandleTaskException(object? sender, UnobservedTaskExceptionEventArgs data) => KeepError(data.Exception);
}
