using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;

namespace Quorvik.Ostrim;

/// <summary>Keeps the newest lines for an export.</summary>
internal sealed class OstrimLogBufferAppender(int bufferSize) : IOstrimLogAppender, IOstrimLogExporter
{
    private readonly ConcurrentQueue<string> _lines = new();

    public void Append(OstrimLogEvent entry)
    {
        var stack = entry.Level >= LogLevel.Error ? $"{Environment.NewLine}{FindCallers()}" : "";
        while (_lines.Count >= bufferSize) _lines.TryDequeue(out _);
        _lines.Enqueue(string.Create(CultureInfo.InvariantCulture,
            $"[{DateTime.UtcNow:yyyy-MM-ddTHH:mm:ssZ}] [{Environment.CurrentManagedThreadId}] [{entry.Level}] : {entry.Text}{stack}"));
    }

    public string[] ExportLogs() => [.. _lines];

    /// <summary>Leaves out the calls of the log itself. Their number varies, since the compiler can merge them.</summary>
    private static StackTrace FindCallers()
    {
        Type?[] log = [typeof(OstrimLogBufferAppender), typeof(OstrimLog)];
        // Without files: their paths contain the user's name.
        return new(new StackTrace(fNeedFileInfo: false).GetFrames().SkipWhile(call => log.Contains(call.GetMethod()?.DeclaringType)));
    }
}
