namespace Quorvik.Ostrim;

/// <summary>The SDK's log. Arguments that are no numbers are written as JSON. Thread-safe.</summary>
internal sealed class OstrimLog(LogLevel level, params IOstrimLogAppender[] appenders)
{
    private readonly JsonSerializer _formatter = new(JsonSerializer.LogText, new CustomEventWireConverter()) { UseTypeInfo = true };
    private volatile int _quietThread;

    /// <summary>
    /// Writes errors of this thread as warnings. Errors of the game are reported as events; one that the report causes must not be reported again.
    /// </summary>
    public bool ErrorLevelLoggingDisabled
    {
        get => _quietThread == Environment.CurrentManagedThreadId;
        set => _quietThread = value ? Environment.CurrentManagedThreadId : 0;
    }

    public void Trace(string format, params object?[] args) => Write(LogLevel.Trace, format, args);

    public void Debug(string format, params object?[] args) => Write(LogLevel.Debug, format, args);

    public void Info(string format, params object?[] args) => Write(LogLevel.Info, format, args);

    public void Warn(string format, params object?[] args) => Write(LogLevel.Warn, format, args);

    public void Error(string format, params object?[] args) => Write(LogLevel.Error, format, args);

    public void Fatal(string format, params object?[] args) => Write(LogLevel.Fatal, format, args);

    public string[] ExportLogs() => [.. appenders.OfType<IOstrimLogExporter>().SelectMany(static appender => appender.ExportLogs())];

    private void Write(LogLevel wanted, string format, object?[] args)
    {
        if (wanted < level || appenders.Length == 0) return;
        var written = wanted == LogLevel.Error && ErrorLevelLoggingDisabled ? LogLevel.Warn : wanted;
        var entry = new OstrimLogEvent(written, format, Array.ConvertAll(args, Format));
        foreach (var appender in appenders) appender.Append(entry);
    }

    private object? Format(object? argument) => argument is null || argument.GetType().IsPrimitive ? argument : _formatter.Serialize(argument);
}
